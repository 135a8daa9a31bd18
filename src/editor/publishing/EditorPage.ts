/**
 * The page on which posts and content pages are edited. A single object opens and closes the editor, as an overlay on
 * phones and as a dialog on desktops, and has at most one `EditorSession`.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { answerOpenQuestion } from '~/navigation/router/confirmChangeDiscard';
import { type EditingState, type EditorOpenOptions, resolveState } from './EditingState';
import { EditorFrame } from './EditorFrame';
import { EditorSession } from './EditorSession';
import type { SaveSettings } from './planSave';
import '../util';

const HOME_DELAY = 10;
const RETRY_DELAY = 50;

/** In iOS browsers the same tap would also hit the element beneath. */
function containTap(event?: Event) {
  if (App.isMobile && App.isIOS && !App.isNative) event?.stopPropagation();
}

/** The button that opened the editor is replaced when its page refreshes after saving. */
function keepFocusInPage() {
  if (document.activeElement !== document.body) return;
  const opener = document.querySelector<HTMLElement>('.header-button-admin-link, .header-button-create-post');
  opener?.focus({ preventScroll: true });
}

const isExisting = (state: EditingState) => !!(state._postID || state._installationID);

function getTitle(state: EditingState) {
  const verb = isExisting(state) ? 'edit' : 'new';
  const kind = [state._contentType, state._postType, App.isCompact && 'short'].filter(Boolean).join('.');
  return we.i18n.get(`editor.title.${verb}.${kind}`);
}

class EditorPage implements Page {
  readonly id = 'editor';
  _headerTitle = '';
  private session?: EditorSession;
  private isAskingToDiscard = false;

  get widget() {
    return this.session?.frame.widget;
  }

  get header() {
    return this.session?.frame.header;
  }

  get content() {
    return this.session?.frame.content;
  }

  get scroller() {
    return this.session?.frame.scroller;
  }

  get editor() {
    return this.session?.editor;
  }

  get additionalData() {
    return this.session?.additionalData;
  }

  get renderAsPage() {
    return !!this.session?.frame.dialog;
  }

  /** Without a session there is nothing to show. */
  getWidget(): HTMLElement {
    return this.widget ?? document.createElement('div');
  }

  onBlockStateChange() {
    this.session?.onBlockStateChange();
  }

  /** Until it has faded out, the session still exists, but leaving the app must not store it again. */
  beforeClose() {
    this.session?.unsaved.dispose();
  }

  show(options: EditorOpenOptions | NavigationData = {}) {
    if (NavigationMgr.isPageShown(this.id) || this.session?.frame.dialog) return;
    const { menuItemID, installationID, postID, channelID, fullEditorLink } = options as EditorOpenOptions;
    if (!menuItemID && !installationID && !postID && !channelID) {
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), HOME_DELAY);
      return;
    }
    this.dispose();
    NavigationMgr.removeURLParameter('search');

    const state = resolveState(options as EditorOpenOptions);
    this._headerTitle = getTitle(state);
    const frame = new EditorFrame({
      title: this._headerTitle,
      isPage: state._contentType === 'page',
      saveText: we.i18n.get(isExisting(state) ? 'editor.action.save' : 'editor.action.publish'),
      fullEditorLink,
      onSave: event => this._save(event),
      onClose: event => this._onClose(event),
      onHide: () => {
        session.dispose();
        keepFocusInPage();
      },
    });
    const session: EditorSession = new EditorSession(state, frame, () => this.closeFinished(session));
    this.session = session;
    if (App.isMobile) NavigationMgr.showOverlay(this);
    void session.start();
  }

  hasChanged(): boolean {
    return !!this.session?.hasChanged();
  }

  keepChanges(): boolean {
    return !this.session || this.session.unsaved.keep();
  }

  _save(event?: Event, settings?: SaveSettings, isConfirmed = false) {
    containTap(event);
    void this.session?._save(event, settings, isConfirmed);
  }

  _onClose(event?: Event, options?: CloseOptions, isForced = false) {
    containTap(event);
    if (!isForced && this.hasChanged()) return this.confirmDiscard(options);
    this.session?.unsaved.forget();
    if (App.isMobile) {
      const feed = NavigationMgr.isPageShown(['feed', 'archive']);
      if (feed) feed.refresh?.();
      NavigationMgr.hideOverlay(this, options);
    } else {
      // The session ends when its dialog has faded out, but the next one need not wait for that.
      const dialog = this.session?.frame.dialog;
      this.beforeClose();
      this.session = undefined;
      dialog?.hide();
    }
  }

  dispose() {
    this.session?.dispose();
    this.session = undefined;
  }

  /**
   * Retries while another overlay is moving, because the router then ignores the request. If the user is being asked
   * whether to discard the changes, which are now saved, the question is confirmed automatically.
   */
  private closeFinished(session: EditorSession) {
    if (this.session !== session) return;
    if (NavigationMgr.isTransitioning || answerOpenQuestion())
      setTimeout(() => this.closeFinished(session), RETRY_DELAY);
    else this._onClose(undefined, undefined, true);
  }

  /** The question appears with a delay, during which a second Escape or tap would ask it twice. */
  private confirmDiscard(options?: CloseOptions) {
    if (this.isAskingToDiscard) return;
    this.isAskingToDiscard = true;
    const answer = (discards: boolean) => () => {
      this.isAskingToDiscard = false;
      if (discards) this._onClose(undefined, options, true);
    };
    NavigationMgr.confirmChangeDiscard(answer(true), answer(false));
  }
}

export const editorPage = new EditorPage();

declare global {
  interface TrovaneUi {
    editor?: EditorPage;
  }
}
export default zura.deploy('trovane.ui.editor', () => editorPage);
