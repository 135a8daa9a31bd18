/**
 * The settings of a post next to its form. In the app they are notifications and options; the administration adds
 * campaign, scheduling, moving, importing and statistics. All boxes write to a shared state, from which the toolbar
 * returns the values to save.
 */
import { domUtil } from '~/foundation/app/domUtil';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { zura } from '~/foundation/app/zura';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import '~/ui/widgets/inputs/inputGroup.css';
import type { AdminBoxes } from './admin/AdminBoxes';
import type { BoxContext, ToolbarProperty } from './BoxContext';
import { appendBox, createAction } from './elements';
import { OptionsBox } from './OptionsBox';
import type { PostSettings, PostSettingsUpdate, PushSetting, SchedulingSettings } from './PostSettings';
import { renderPushSettings } from './renderPushSettings';
import {
  hasChanges,
  isShareURL,
  reportOption,
  reportPublication,
  reportPush,
  reportScheduling,
  reportSettings,
  reportSharing,
  reportUpdate,
} from './reports';
import type { ToolbarHost } from './ToolbarHost';
import { resolveInteractionFields, type ToolbarPost } from './ToolbarPost';
import type { ToolbarState } from './ToolbarState';
import './toolbar.css';

export class Toolbar {
  widget?: HTMLElement;
  /** The post being edited. This is the page's own copy, to which the channel's defaults are added. */
  installation?: ToolbarPost;
  editor: ToolbarHost = {};
  readonly settings: ToolbarState = {};
  /** The rendered groups of settings, in order. */
  _properties: ToolbarProperty[] = [];
  _clientMode = true;
  reactParents: HTMLElement[] = [];
  private options?: OptionsBox;
  private admin?: AdminBoxes;
  private rendering = new AbortController();

  /** Continues with the choices of an earlier toolbar, until `update` is called again. */
  constructor(private earlier?: ToolbarState) {
    if (earlier?.notifications) this.settings.notifications = earlier.notifications;
  }

  /** The choices that the app offers; the administration has others. */
  get choices(): ToolbarState {
    const { notifications, comments, likes, acknowledgement, highlighting, sharing } = this.settings;
    return { notifications, comments, likes, acknowledgement, highlighting, sharing };
  }

  get submitBtn() {
    return this.admin?.publication.submitBtn;
  }

  get shareOptions() {
    return this.options?.sharing?.shareOptions ?? [];
  }

  get shareURLinput() {
    return this.options?.sharing?.shareURLinput;
  }

  get kpis() {
    return this.admin?.statistics?.kpis;
  }

  /** Returns the root element, which shows a spinner until `update` is called. */
  getWidget(): HTMLElement {
    if (this.widget) this.dispose();
    const root = this.widget ?? this._initUI();
    new Spinner({ parent: root });
    return root;
  }

  /** Renders immediately in the app, and after loading the boxes' code in the administration. */
  update(post?: ToolbarPost, editor?: object) {
    this.dispose();
    this.installation = post ?? {};
    this.editor = editor ?? {};
    this._renderToolbar(this.createContext(this.widget ?? this._initUI()));
    this.earlier = undefined;
  }

  updateData(post: ToolbarPost) {
    this.installation = post;
  }

  dispose(keepPost = false) {
    this.rendering.abort();
    for (const parent of this.reactParents) safeUnmount(parent);
    this.reactParents = [];
    this._properties = [];
    this.options = undefined;
    this.admin = undefined;
    this.widget?.replaceChildren();
    if (!keepPost) this.installation = undefined;
  }

  /** Returns undefined if a scheduled date is invalid. */
  getSettings(ignoreSchedule = false): PostSettings | undefined {
    const scheduling = this.getSchedulingSettings();
    if (!scheduling) return undefined;
    const { post, settings } = this;
    const publication = ignoreSchedule ? {} : reportPublication(post, settings, scheduling, this._clientMode);
    return { ...publication, ...reportSettings(post, settings) };
  }

  getUpdatedSettings(ignoreSchedule = false): PostSettingsUpdate | undefined {
    const all = this.getSettings(ignoreSchedule);
    return all && reportUpdate(this.post, this.settings, all);
  }

  /** Shows an error and returns undefined if a date is invalid. */
  getSchedulingSettings(): SchedulingSettings | undefined {
    const report = reportScheduling(this.post, this.settings);
    if (typeof report === 'object') return report;
    this._onError(
      report === 'publish'
        ? we.i18n.get('editor.toolbar.scheduling.time.publish.error')
        : we.i18n.get('editor.toolbar.scheduling.time.unpublish.error'),
    );
    return undefined;
  }

  getPushSettings = (): PushSetting => reportPush(this.settings);
  getCommentSettings = () => reportOption(this.post, this.settings, 'comments');
  getLikeSettings = () => reportOption(this.post, this.settings, 'likes');
  getAcknowledgeSettings = () => reportOption(this.post, this.settings, 'acknowledgement');
  getHighlightSettings = () => reportOption(this.post, this.settings, 'highlighting');
  getShareSettings = () => reportSharing(this.post, this.settings);
  getCampaignSettings = () => ({ ...this.settings.campaign });
  hasChanged = (): boolean => hasChanges(this.post, this.settings);

  checkRequiredInputs(): boolean {
    const { sharing } = this.settings;
    const needsURL = this.post.sharingAllowed && sharing?.enabled && sharing.type === 'url';
    if (!needsURL || isShareURL(sharing.url)) return true;
    this._onError(we.i18n.get('editor.toolbar.sharing.error'));
    // The field may be in a collapsed section.
    const group = this.widget?.closest('.advanced-settings:not(.open)');
    group?.querySelector<HTMLElement>('.toggle-advanced-settings')?.click();
    this.options?.sharing?.showInvalid();
    return false;
  }

  _onError = (error?: GrowlMessage) => void new Growl(error ?? {});

  private get post(): ToolbarPost {
    return this.installation ?? {};
  }

  private _initUI(): HTMLElement {
    this._clientMode = we.authMgr.isClient();
    this.widget = domUtil.createEl('div', 'editor-toolbar');
    this.widget.classList.add(this._clientMode ? 'client-mode' : 'admin-mode');
    return this.widget;
  }

  private createContext(root: HTMLElement): BoxContext {
    this.rendering = new AbortController();
    const getPost = () => this.post;
    return {
      root,
      get post() {
        return getPost();
      },
      host: this.editor,
      settings: this.settings,
      earlier: this.earlier,
      isClient: this._clientMode,
      signal: this.rendering.signal,
      mount: (container, content) => {
        if (!this.reactParents.includes(container)) this.reactParents.push(container);
        mount(container, content);
      },
      addProperty: name => this._properties.push(name),
      onError: this._onError,
    };
  }

  private _renderToolbar(context: BoxContext) {
    if (!context.isClient) return this.loadAdminBoxes(context);
    if (context.post.channel?.notificationChannelsAllowed?.length) {
      renderPushSettings(context, appendBox(context, 'publication'));
      context.addProperty('push');
    }
    this._renderOptionsBox(context);
    this.finishLists(context.root);
  }

  private loadAdminBoxes(context: BoxContext) {
    const { root, signal } = context;
    root.replaceChildren();
    new Spinner({ parent: root });
    import('./admin/AdminBoxes').then(
      ({ AdminBoxes }) => {
        if (signal.aborted) return;
        root.replaceChildren();
        this.admin = new AdminBoxes(context, this, () => this._renderOptionsBox(context));
      },
      error => {
        if (signal.aborted) return;
        reportLoadFailure(error);
        root.replaceChildren(
          createAction(we.i18n.get('error.page.button'), () => this.loadAdminBoxes(context)),
        );
      },
    );
  }

  private _renderOptionsBox(context: BoxContext) {
    resolveInteractionFields(context.post);
    if (OptionsBox.isNeeded(context)) this.options = new OptionsBox(context);
  }

  /** Marks the first and last entry of each list, and removes the page's group if there are no settings. */
  private finishLists(root: HTMLElement) {
    for (const list of root.querySelectorAll('.ma-list')) {
      const items = [...list.querySelectorAll('.item')];
      items[0]?.classList.add('first');
      items.at(-1)?.classList.add('last');
    }
    // On phones they come directly after the page's title.
    for (const heading of root.querySelectorAll('h3')) heading.setAttribute('aria-level', '2');
    const group = root.closest<HTMLElement>('.advanced-settings');
    if (!this._properties.length) (group ?? root).remove();
    else if (group) group.style.display = 'block';
  }
}

declare global {
  interface TrovaneEditor {
    Toolbar?: typeof Toolbar;
  }
}
zura.deploy('trovane.editor.Toolbar', () => Toolbar);
