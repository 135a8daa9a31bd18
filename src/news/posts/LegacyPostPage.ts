/**
 * A news post in full, with its comments. One page serves all posts: a post that is opened from another one takes its
 * place. The class shows, loads and changes the post; what readers can do with it stands in the files of `postView`.
 */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import type { Post, User } from '~/foundation/server/records';
import { safeUnmount } from '~/foundation/state/dom/mount';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { View, type ViewMembers, type ViewState } from '~/navigation/pages/View';
import type VideoElementHandler from '~/ui/media/video/VideoElementHandler';
import { name } from '~/ui/util/ui/people/names';
import { scrollToTop } from '~/ui/util/ui/scrolling';
import type { CommentsRenderer } from '../comments/CommentsRenderer';
import type { FeedRenderer } from '../feed/renderer/FeedRenderer';
import * as actions from './postView/actions';
import * as collection from './postView/collection';
import * as comments from './postView/comments';
import { completePost } from './postView/completePost';
import { createPage } from './postView/createPage';
import { getPostButtons, listenToHeader, type PostHeaderButton } from './postView/header';
import { _onClickLink } from './postView/links';
import * as photos from './postView/photos';
import { returnToPlace } from './postView/returnToPlace';
import * as share from './postView/share';
import {
  createPlaceholder,
  getPostClasses,
  getPostTitle,
  getPostType,
  isCollection,
  type ShownPost,
} from './postView/shownPost';
import { trackVisit } from './postView/trackVisit';

/** Stay open beneath a post that is opened from above them. */
const keptPages = ['bookmarks', 'editor'];

type Own = 'beforeShow' | 'refresh' | 'refreshHeader' | 'render' | '_onDispose' | '_onClose';
interface OlderPage extends Omit<ViewState, Own>, ViewMembers {}
const OlderPage = class {} as new () => OlderPage;
View.extend(OlderPage.prototype);

export class LegacyPostPage extends OlderPage {
  override readonly id = 'post';
  override post: ShownPost | null = null;
  /** Singular, as in addresses; missing as long as nobody knows it. */
  type?: string;
  isCollection = false;
  preventTracking = false;
  renderer: FeedRenderer | null = null;
  /** Visitors of the public area read no comments. */
  commentsRenderer: CommentsRenderer | null = null;
  videoHandler: VideoElementHandler | null = null;
  adminLink: PostHeaderButton | null = null;
  statsLink: PostHeaderButton | null = null;
  /** In the header, on phones. */
  bookmarkLink: HTMLElement | null = null;
  /** Below the post. */
  bookmarkButton: HTMLElement | null = null;
  translationEl: HTMLElement | null = null;
  /** The keyboard goes back to it when the post has changed its language. */
  focusesTranslation = false;

  readonly _onClickActions = actions._onClickActions;
  readonly _onLikeClick = actions._onLikeClick;
  readonly _onBookmarkClick = actions._onBookmarkClick;
  readonly _onShareClick = share._onShareClick;
  readonly _getPostSubject = share._getPostSubject;
  readonly _getPostContent = share._getPostContent;
  readonly _onClickLink = _onClickLink;
  readonly _onOpenImage = photos._onOpenImage;
  readonly _renderCollectionSection = collection._renderCollectionSection;
  readonly _renderCollectionPost = collection._renderCollectionPost;
  readonly _loadComments = comments._loadComments;
  readonly scrollToCommentSection = comments.scrollToCommentSection;

  beforeShow(data?: NavigationData): Promise<void> | undefined {
    if (this.isClosing) return this.showOnceClosed(data);
    const postID = String(data?.postID ?? '').replace(/\s+/g, '');
    if (!postID) {
      this._skipNavigation = true;
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return undefined;
    }
    const post: ShownPost = we.cacheMgr.getPost(postID) ?? createPlaceholder(postID);
    const wasShown = NavigationMgr.history.includes(this);
    const isOther = this.post?.id !== post.id;
    if (!wasShown) returnToPlace.remember(post.id);
    else {
      this.uncover(isOther);
      if (isOther) this.dispose(true);
    }

    this.post = post;
    this.preventTracking = !!data?.preventTracking;
    this.scrollToComments = !!data?.scrollToComments;
    this.isCollection = isCollection(post);
    this.type = getPostType(post, data?.postType);
    this.title = this.headerTitle = getPostTitle(this.type);
    this._asOverlay = App.isMobile;
    this._classes = [`post-${post.id}`, ...(this._asOverlay ? [getOverlayTransition()] : [])];

    if (!this.widget) this.render();
    if (!this.header) this.refreshHeader();
    if (!this.scroller?.firstChild) this._load();
    this._skipNavigation = wasShown;
    if (isOther && (App.isMobile || wasShown))
      setTimeout(() => scrollToTop(App.isMobile ? this.content : null), App.isIOS ? 10 : 0);
    return undefined;
  }

  render() {
    createPage(this);
  }

  /** Shows a changed record: after editing, or in another language. */
  refresh(record?: Post) {
    const { post: former, type } = this;
    if (!former || !record || record.id !== former.id) return;
    if (record.deleted) {
      we.cacheMgr.removePost(record);
      we.cacheMgr.dispatchPostsChanged(record.id);
      this.leave();
      return;
    }
    const isOwnDraft = !former.published && we.authMgr.hasRight('MODIFY', record.rights);
    // Without its channel the record would be loaded anew, and a translation lost.
    const complete = record.channel ? record : { ...record, channel: former.channel };
    this.post = we.cacheMgr.savePost(complete) ?? complete;
    if (!record.published && !isOwnDraft) {
      this.leave();
      for (const id of ['feed', 'archive', 'bookmarks']) {
        const page = NavigationMgr.isPageShown(id);
        if (page) page.refresh?.();
      }
      return;
    }
    const wasTranslating = !!this.translationEl?.contains(document.activeElement);
    comments.freezeHeight(this);
    this.dispose(true);
    this.focusesTranslation = wasTranslating;
    this.beforeShow({ postID: record.id, postType: type, preventTracking: true });
    we.cacheMgr.dispatchPostsChanged(record.id);
  }

  refreshHeader() {
    this.headerButtons = getPostButtons(this);
    this._refreshHeader();
    listenToHeader(this);
  }

  /** After somebody has changed their name. */
  updateAuthorName(user: User) {
    const authors = this.widget?.querySelectorAll<HTMLElement>('.comment [data-author-id]') ?? [];
    for (const author of authors) if (author.dataset.authorId === user.id) author.textContent = name(user);
  }

  /** What the reader has changed shows everywhere. */
  change(changes: Partial<Post>) {
    if (!this.post) return;
    const post = { ...this.post, ...changes };
    this.post = we.cacheMgr.savePost(post) ?? post;
    we.cacheMgr.dispatchPostsChanged(post.id);
  }

  _load() {
    const { post, renderer } = this;
    if (!post || !renderer) return;
    if (!post.short && post.channel) {
      this.renderContent();
      return;
    }
    this._showLoading(this.scroller);
    this._spinner?.wrapper.classList.add('post-skeleton');
    const showError = () =>
      renderer.showError(() => {
        renderer.empty();
        this._load();
      });
    const call = we.api.getArticle(post.id);
    this._apiCall = call;
    call
      .always(() => {
        if (this._apiCall === call) this._apiCall = null;
        this._hideLoading();
      })
      .done((answer: ShownPost | null) => {
        if (this.post?.id !== post.id) return;
        if (!answer?.id || answer.short) return showError();
        this.post = we.cacheMgr.savePost(answer) ?? answer;
        this.renderContent();
        if (this.isCollection) this.title = this.headerTitle = getPostTitle('collection');
        // Only the whole record says who may edit it.
        this.refreshHeader();
      })
      .fail(error => {
        if (this.post?.id === post.id && error?.type !== 'req-abort-by-user') showError();
      });
  }

  _onDispose(keep = false) {
    if (this.post) this.widget?.classList.remove(...getPostClasses(this.post));
    if (!keep) {
      this.post = null;
      this.type = undefined;
      this.videoHandler?.dispose();
      this.videoHandler = null;
    }
    safeUnmount(this.translationEl);
    this.renderer?.empty();
    this.commentsRenderer?.empty();
    this.translationEl = null;
    this.adminLink = this.statsLink = null;
    this.bookmarkLink = this.bookmarkButton = null;
    this._headerRef?.dispose();
    this.header?.remove();
    this._headerRef = this.header = null;
  }

  private renderContent() {
    const { post, renderer } = this;
    if (!post || !renderer) return;
    NavigationMgr.showPageIdentifierToDocRootEl(this);
    this.widget?.classList.add(...getPostClasses(post));
    renderer.render({ data: [post], total: 1 });
    this.isCollection = isCollection(post);
    this.widget?.classList.toggle('collection', this.isCollection);
    completePost(this);
    comments.prepareComments(this);
    if (!this.preventTracking) trackVisit(post);
  }

  private get isClosing(): boolean {
    const transition = NavigationMgr.isTransitioning as { method?: unknown; page?: unknown } | null;
    return transition?.page === this && transition.method === NavigationMgr.hideOverlay;
  }

  /** Quick fingers open the next post while the last one is still on its way out. */
  private showOnceClosed(data?: NavigationData) {
    return new Promise<void>(resolve => {
      const stop = NavigationMgr.on('onOverlayClosed', () => {
        stop();
        resolve(this.beforeShow(data));
      });
    });
  }

  /** Closes what lies above the post. On a desktop those are dialogs, which belong to the post that is left. */
  private uncover(isOther: boolean) {
    if (!App.isMobile && isOther) NavigationMgr.hideAllDialogs();
    if (!App.isMobile || NavigationMgr.getPage() === this) return;
    const kept = keptPages.map(id => NavigationMgr.isPageShown(id)).filter(page => !!page);
    NavigationMgr.hideAllOverlays([this, ...kept], { skipTransition: 'allExceptLast' });
  }

  private leave() {
    if (this._asOverlay) this._onClose();
    else NavigationMgr.goTo(we.getHomeLink());
  }
}

export const legacyPostPage = new LegacyPostPage();

declare global {
  interface WeUi {
    post?: LegacyPostPage;
  }
}
export default zura.deploy('we.ui.post', () => legacyPostPage);
