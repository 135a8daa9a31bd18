/**
 * The post page that renders the component `PostDetail` above the hand-built comment thread. Changes go through the
 * store.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Post } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { addPostComment, removePostComment, updatePost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import type { NavigationData } from '~/navigation/page';
import { AppProviders } from '~/ui/AppProviders';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { mayShowComments } from '../comments/holdInView';
import { changePost } from '../social/postActions';
import { BasePostPage } from './BasePostPage';
import { PostDetail, type PostDetailOptions } from './PostDetail';
import {
  createCommentsRenderer,
  prepareComments,
  scrollToCommentSection,
  updateComments,
} from './postView/comments';
import { addEditorButtons } from './postView/header';
import { _onClickLink } from './postView/links';
import { getPostClasses, type ShownPost } from './postView/shownPost';
import { trackVisit } from './postView/trackVisit';
import '../feed/renderer/feed.css';
import './postView/post.css';

/** Links with click handlers of their own. */
const OWN_HANDLING =
  '.post-detail-wrapper :is(.news-feed-post-link, a.attachment, a.user-mention, .rich-text)';

/**
 * The page owns the frame, the requests and the comment thread, while the post itself is a React
 * tree in a wrapper element. The record is held twice, on the page and in the store, and
 * _renderDetailComponent brings the two together before it mounts. One instance is reused for all
 * posts, so whatever belongs to a single post is reset in _onDispose.
 */
export class PostPage extends BasePostPage {
  override readonly id = 'feed-post-page';
  /**
   * A wish of the current navigation, fulfilled once by scrollToCommentSection and then reset.
   */
  focusComments = false;
  postOptions: PostDetailOptions = {};
  postDetailWrapper: HTMLElement | null = null;
  notFoundWrapper: HTMLElement | null = null;

  protected prepare(data: NavigationData, { wasShown, isOther }: { wasShown: boolean; isOther: boolean }) {
    // Assigned even if the data say nothing, so that the wish of an earlier navigation does not
    // carry over.
    this.focusComments = !!data.focusComments;
    this.postOptions = (data.postOptions as PostDetailOptions | undefined) ?? {};
    if (!this.widget) this.render();
    if (!this.header) this.refreshHeader();
    // A page that is already in view loads another post right here. For the same post, a wish to
    // see the comments just scrolls.
    if (wasShown && isOther) this._load();
    else if (wasShown && this.scrollToComments && !this.targetComment) this.scrollToCommentSection();
    // A cached post is rendered before the page slides in. Otherwise `afterShow` loads it.
    else if (!wasShown && this.isComplete) this._renderDetailComponent();
  }

  protected getTitle(): string {
    return we.i18n.get(this.type ? `feed-post-page.title.${this.type}` : 'feed-post-page.title');
  }

  afterShow() {
    this._load();
  }

  render() {
    this._initUI();
    const { content, scroller } = this;
    if (!content || !scroller) return;
    scroller.classList.add('feed-styling', 'feed-type-postView');
    // Makes the scroller focusable, so that it can be scrolled with the keyboard.
    scroller.tabIndex = 0;
    // Public visitors have no thread, so other methods must allow for null here.
    this.commentsRenderer = App.isPublic ? null : createCommentsRenderer(this, scroller);
    domUtil.on(content, 'click', '.comments-bethefirst', () => this.scrollToCommentSection());
    domUtil.on(content, 'click', 'a', event => this._onClickLink(event));
  }

  refreshHeader() {
    // Cleared first because the next step may be skipped: for a short record, the links of the
    // former header would otherwise stay.
    this.adminLink = this.statsLink = null;
    const [back, ...buttons] = this._getHeaderButtons(true);
    if (!App.isPublic && this.post && !this.post.short) addEditorButtons(this, this.post);
    // The order is back, statistics, administration and then the rest. Links that are null drop
    // out.
    this.headerButtons = [back, ...[this.statsLink, this.adminLink].filter(link => !!link), ...buttons];
    this._refreshHeader();
    if (this.header) domUtil.on(this.header, 'click', '.statistics-link', event => this._onClickLink(event));
  }

  /** With a record: applies the changes after editing. Without one: renders again. */
  refresh(record?: Post) {
    if (!record) {
      // Before the first rendering there is nothing to renew, and loading will mount the component
      // anyway.
      if (this.postDetailWrapper) this._renderDetailComponent();
    } else if (this.takeRecord(record)) {
      // Reached only if the page has taken the record. Other views are told, and the thread adapts
      // to it, for example if commenting was switched.
      we.cacheMgr.dispatchPostsChanged(record.id);
      updateComments(this);
    }
  }

  countComments(change: 1 | -1) {
    const { post } = this;
    // The sign of the change selects the action. Counts go through the store, so the mounted
    // component needs no update by hand.
    if (post) changePost(post.id, change > 0 ? addPostComment(post) : removePostComment(post));
  }

  scrollToCommentSection(target?: 'textarea' | null, field?: Element | null) {
    const { commentsRenderer: thread, focusComments, scrollToComments } = this;
    if (!thread) return;
    // The wishes were copied above and are reset before anything else happens, so a second call
    // neither moves the focus nor scrolls on their behalf.
    this.focusComments = this.scrollToComments = false;
    thread.showComposeForm();
    // Holds back just the scrolling that came with the navigation. A click on the invitation to
    // comment is followed in any case.
    if (scrollToComments && !mayShowComments(thread.widget)) return;
    // A wish to write takes precedence over the target passed in, and the form stands in for a
    // missing field.
    scrollToCommentSection.call(this, focusComments ? 'textarea' : target, field ?? thread.composeForm);
    // Outside a tap, iOS scrolls the page for the keyboard but does not open it.
    if (focusComments && !(App.isMobile && App.isIOS)) thread.showComposeForm(true);
    else if (scrollToComments && !focusComments) {
      // An index of -1 lets the script focus the thread without adding a stop for the Tab key. The
      // focus must not scroll, as the position has just been set.
      thread.widget.tabIndex = -1;
      thread.widget.focus({ preventScroll: true });
    }
  }

  _onClickLink(event: Event) {
    // Clicks inside these elements are left to their own handlers, which would otherwise compete
    // with this one.
    if (!(event.target as Element).closest(OWN_HANDLING)) _onClickLink.call(this, event);
  }

  _load() {
    const { post } = this;
    if (!post) return;
    // A new attempt starts here as well, so the message of the last one is removed first.
    this.removeError();
    if (this.isComplete) {
      this.renderContent();
      // With preventTracking, the cached record is taken as it is and not requested again.
      if (!this.preventTracking) this.reload();
      return;
    }
    this._showLoading(this.scroller);
    this._spinner?.wrapper.classList.add('post-skeleton');
    const call = we.api.getArticle(post.id);
    this._apiCall = call;
    call
      .always(() => {
        // If a newer call has replaced this one, the loading state belongs to that call and must
        // not be hidden here.
        if (this._apiCall !== call) return;
        this._apiCall = null;
        this._hideLoading();
      })
      .done((response: ShownPost | null) => {
        if (this.post?.id !== post.id || !response?.id || response.short) return;
        this.post = we.cacheMgr.savePost(response) ?? response;
        this.renderContent();
        // Only the full record contains the user's editing rights.
        this.refreshHeader();
      })
      .fail(error => {
        // Neither an aborted request nor one for a former post may put an error on the page.
        if (this.post?.id !== post.id || isAborted(error)) return;
        if (isGone(error) && !App.isPublic) this.showGone();
        else this.showError();
      });
  }

  _renderDetailComponent() {
    if (!this.post || !this.scroller) return;
    // Likes and counts are changed only in the store; the page's own record would revert them.
    this.post = we.cacheMgr.getPost(this.post.id) ?? this.post;
    // The component reads the store, so the record must be there before it is mounted.
    store.dispatch(updatePost(this.post));
    // Created once and then reused, so later renderings go into the same element.
    this.postDetailWrapper ??= domUtil.createEl('div', 'post-detail-wrapper', null, null, this.scroller);
    mount(
      this.postDetailWrapper,
      <AppProviders>
        <PostDetail data={this.post} options={this.postOptions} />
      </AppProviders>,
    );
  }

  _onDispose(keep = false) {
    const { post } = this;
    // Needs the record to know the classes, and so comes before the post is cleared.
    if (post) this.widget?.classList.remove(...getPostClasses(post));
    safeUnmount(this.postDetailWrapper);
    this.removeError();
    this.postDetailWrapper = null;
    this.postOptions = {};
    // Kept if the same post is about to be shown again.
    if (!keep) {
      this.post = null;
      this.type = undefined;
    }
    this.commentsRenderer?.empty();
    this._headerRef?.dispose();
    this.header?.remove();
    // As long as the header is null, prepare builds a new one.
    this._headerRef = this.header = this.adminLink = this.statsLink = null;
  }

  /** The component follows the store. */
  protected showUpdate() {}

  protected replaceContent(message: HTMLElement) {
    safeUnmount(this.postDetailWrapper);
    this.postDetailWrapper?.remove();
    // Lets a later rendering create a new wrapper instead of mounting into the removed one.
    this.postDetailWrapper = null;
    this.removeError();
    // The message takes the place of the error, so removeError also clears it with the next load
    // or when the page is disposed.
    this.notFoundWrapper = domUtil.createEl('div', null, null, null, this.scroller);
    this.notFoundWrapper.append(message);
  }

  /**
   * A short record or one without its channel is not rendered from the cache, neither in prepare
   * nor in _load, but fetched in full.
   */
  private get isComplete(): boolean {
    return !!this.post?.channel && !this.post.short;
  }

  private renderContent() {
    const { post } = this;
    if (!post) return;
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this.widget?.classList.add(...getPostClasses(post));
    this._renderDetailComponent();
    // If the comments are wanted, the focus is left for them. Otherwise it goes to the header,
    // where screen readers start with the new page.
    if (!this.scrollToComments) Accessibility.focusHeader(this.header);
    // Follows the rendering of the post, which the thread belongs to.
    prepareComments(this);
    if (!this.preventTracking) trackVisit(post);
  }

  private showError() {
    // An existing wrapper is used again, so messages do not pile up.
    this.notFoundWrapper ??= domUtil.createEl('div', null, null, null, this.scroller);
    mount(
      this.notFoundWrapper,
      <AppProviders>
        <NotFoundDetail onReloadClick={() => this._load()} />
      </AppProviders>,
    );
  }

  /**
   * Called whether or not a message is shown. Resetting the field lets the next error create its
   * own element.
   */
  private removeError() {
    safeUnmount(this.notFoundWrapper);
    this.notFoundWrapper?.remove();
    this.notFoundWrapper = null;
  }
}

/**
 * The same instance serves imports and the deployed name below, so both see the same state.
 */
export const postPage = new PostPage();

declare global {
  interface TrovaneUi {
    post?: PostPage;
  }
}
export default zura.deploy('trovane.ui.post', () => postPage);
