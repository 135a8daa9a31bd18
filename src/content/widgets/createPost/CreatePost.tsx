/** The create-post widget: lets readers who may post to a channel or news page write a post there. */
import { createPortal } from 'react-dom';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { onRetry } from '~/foundation/runtime/retryLoads';
import type { Channel, User } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { getCreatePostButton } from '~/ui/util/ui/admin/createPostButton';
import { _getUserImageCharacters, getFirstName, name } from '~/ui/util/ui/people/names';
import { UserPicture } from '~/ui/widgets/avatar/UserPicture';
import { BaseWidget } from '../BaseWidget';
import type { WidgetOptions, WidgetValues } from '../ContentWidget';
import { loadSourceOptions, type NewsSource, readSource } from '../newsSource/newsSource';
import { fromDeviceVisibility } from '../visibilityValues';
import { writeWidgetMarkup } from '../widgetMarkup';
import { wrapWidget } from '../wrapWidget';
import { CreatePostConstants } from './CreatePostConstants';
import { CreatePostView } from './CreatePostView';

/**
 * Shows a prompt, as a field or as a floating button, that clicks the app's own "new post" button.
 * `getWidget` loads that button first, and its presence decides whether there is anything to show
 * outside the editor. The field is mounted when the element is built, the floating button only in
 * `afterRender`, when the surrounding page can be found. If loading fails for a reason that may
 * pass, `retry` fetches the button later and completes the widget in place.
 */
const NAME = 'trovane.content.widgets.CreatePost';
const PICTURE_SIZE = 40;
const { Field, Fab } = CreatePostConstants;

export interface CreatePostValues extends WidgetValues, NewsSource {
  type?: string;
  text?: string;
}

/** Returns the app's "new post" button, which the widget clicks, or undefined if the user may not post there. */
async function loadButton({ newspageId, channelId }: NewsSource): Promise<HTMLElement | undefined> {
  let channels: Channel[] | undefined;
  // Loads the channels here, because the button would report an error.
  if (channelId) channels = [await new InstallationsApi().getById<Channel>(channelId)];
  else if (newspageId)
    channels = (await we.api.getMenuItemNewsfeed(newspageId, 'dashboard', { postLimit: 0 })).data;
  // Neither id set, or a news page without channels, means there is nowhere to post.
  if (!channels?.length) return undefined;
  return getCreatePostButton({ asOverlay: true, menuItemID: newspageId || undefined, channels });
}

const renderPicture = (user: User) => (
  <UserPicture
    avatarURL={user.profile?.avatar?.thumb?.url}
    avatarAlt={name(user)}
    userInitials={_getUserImageCharacters(user)}
    userID={user.id}
    size={PICTURE_SIZE}
  />
);

export class CreatePost extends BaseWidget<CreatePostValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'create-post-wrapper';
  /**
   * Missing in the editor, while loading has failed, and if the user may not post. The getters
   * below depend on it, so it has to be set before the widget is wrapped.
   */
  private button?: HTMLElement;
  /**
   * Kept from the first wrapping, because `retry` has to wrap the element again.
   */
  private options?: WidgetOptions;
  /**
   * Set only while a retry is registered. `retry` also reads it to learn whether the widget was
   * disposed of during loading.
   */
  private stopRetrying?: () => void;

  get isRenderedAsFAB(): boolean {
    // On mobile devices anything but the field type, including a missing type, gives the floating
    // button. The editor always shows the field.
    return !this.config.isEditor && App.isMobile && this.getSetting('type') !== Field;
  }

  get ignoreOnCard(): boolean {
    // The floating button sits outside the content, and without a button the element stays empty.
    // The editor shows its preview in either case.
    return this.isRenderedAsFAB || (!this.config.isEditor && !this.button);
  }

  get ignoreTitle(): boolean {
    return this.ignoreOnCard;
  }

  override async getWidget() {
    // Awaited before the element is built, because `_initUI` reads the button. An existing element
    // skips the loading.
    if (!this.config.isEditor && !this.widget)
      this.button = await loadButton(readSource(this.config)).catch(error => {
        // If the channel or page is gone, another attempt is pointless. Other errors register a
        // retry. Either way the error ends here, and the widget is built without a button.
        if (!isGone(error)) this.stopRetrying = onRetry(() => this.retry());
        return undefined;
      });
    return super.getWidget();
  }

  override getWrapperAttributes(options: WidgetOptions) {
    this.options = options;
    return super.getWrapperAttributes(options);
  }

  /** Title and card are missing, too, if it was not known whether the user may post. */
  private async retry() {
    // Here null means that loading failed again, and undefined that the user may not post. The
    // first keeps the retry registered, the second ends it.
    const button = await loadButton(readSource(this.config)).catch(() => null);
    const { widget, options, stopRetrying } = this;
    const wrapper = widget?.closest('.content-widget-wrapper');
    const root = wrapper?.parentElement;
    // State is read after the load, so a widget disposed of or already completed in the meantime
    // is left alone, as is one that has not been placed.
    if (button === null || !stopRetrying || !wrapper || !root || !options) return;
    stopRetrying();
    this.stopRetrying = undefined;
    // Set before wrapping and rendering, because the choice of title and card depends on it.
    this.button = button;
    if (!button) return;
    const created = wrapWidget(widget as HTMLElement, this, options);
    // The old wrapper carries the classes of the placeholder it replaced, which a new wrapper
    // lacks.
    created.classList.add(...wrapper.classList);
    wrapper.replaceWith(created);
    // The earlier `afterRender` did nothing without a button, so it is repeated for the floating
    // button. The field is mounted directly.
    if (this.isRenderedAsFAB) this.afterRender(root);
    else mount(widget as HTMLElement, this._renderWidget());
  }

  protected _initUI() {
    const element = domUtil.createEl('div', 'create-post-widget');
    if (this.config.isEditor) {
      // The editor gets a static copy: cloned nodes carry no React handlers, so a click on the
      // preview does not open a post. The draft has to be rendered by the time `mount` returns, or
      // there would be nothing to copy.
      const draft = document.createElement('div');
      mount(draft, this._renderWidget());
      element.append(...[...draft.children].map(child => child.cloneNode(true)));
      safeUnmount(draft);
    } else if (this.button && !this.isRenderedAsFAB) mount(element, this._renderWidget());
    return this.appendOverlayMenu(element);
  }

  /** Written content cannot paint outside its box, so the floating button is mounted in the page's element. */
  afterRender(root: HTMLElement) {
    if (!this.widget || !this.button || !this.isRenderedAsFAB) return;
    // Without a scrolling ancestor the window is used.
    const view = this._renderWidget(this.widget.closest('.scrolling') ?? window);
    // The portal's React root stays on the widget's element, so unmounting that element in
    // `dispose` also removes the button from the page.
    mount(this.widget, createPortal(view, root.closest('.page') ?? this.widget));
  }

  dispose() {
    // Clearing the field as well stops a `retry` whose loading is still under way.
    this.stopRetrying?.();
    this.stopRetrying = undefined;
    safeUnmount(this.widget);
  }

  private _renderWidget(scrollEl?: Element | Window) {
    const user = we.authMgr.getUser();
    const firstName = getFirstName(user);
    // The name brings its own punctuation and space: "Ada" is inserted as "Ada! ", and a missing
    // name as nothing, which leaves no gap.
    const defaultText = we.i18n.get('widgets.create-post.default-text', [firstName ? `${firstName}! ` : '']);
    return (
      <BaseProviders>
        <CreatePostView
          type={this.isRenderedAsFAB ? Fab : Field}
          text={this.getSetting('text') || defaultText}
          onClick={() => this.button?.click()}
          userProfile={user && renderPicture(user)}
          isEditor={this.config.isEditor}
          scrollEl={scrollEl}
        />
      </BaseProviders>
    );
  }

  protected override getOwnValues(): CreatePostValues {
    return {
      newspageId: this.getSetting('newspage-id'),
      channelId: this.getSetting('channel-id'),
      type: this.getSetting('type'),
      text: this.getSetting('text'),
    };
  }

  getCode(values: CreatePostValues) {
    // The names after 'data-widget-conf-' have to match those in `getOwnValues`, or a saved
    // setting would not be read again.
    return writeWidgetMarkup(NAME, values, {
      'data-widget-conf-newspage-id': values.newspageId,
      'data-widget-conf-channel-id': values.channelId,
      'data-widget-conf-type': values.type,
      'data-widget-conf-text': values.text,
    });
  }

  protected override async getDialogValues(values: CreatePostValues) {
    const source = await loadSourceOptions(values, {
      page: we.i18n.get('widgets.config.create-post.source.page.not-available.label'),
      channel: we.i18n.get('widgets.config.create-post.source.channel.not-available.label'),
    });
    // Without a stored type, mobile devices use the floating button.
    const fallback = fromDeviceVisibility(values.deviceVisibility).mobileVisibility ? Fab : undefined;
    // A stored type that is neither of the two known ones is treated like a missing one.
    const type = [Field, Fab].find(type => type === values.type) ?? fallback;
    return { ...source, type, promptText: values.text };
  }
}

zura.setModule(NAME, CreatePost);
