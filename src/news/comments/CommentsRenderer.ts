/**
 * Renders a thread of comments: those of a post, the replies to a comment, or a user's latest comments. The owner loads
 * the pages and passes them to `render`; only further replies are loaded here. The class holds the state, and the
 * modules in this folder implement its methods.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { Comment, Id, ImageVariants } from '~/foundation/server/records';
import { ImageUploadApi } from '~/foundation/server/rest/ImageUploadApi';
import { safeUnmount } from '~/foundation/state/dom/mount';
import uiUtil from '~/ui/util/ui';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { CommentInput } from './CommentInput';
import * as changes from './changes';
import * as composing from './composing';
import * as editing from './editing';
import * as footer from './footer';
import * as images from './images';
import * as menu from './menu';
import {
  type AfterCommentAction,
  type CommentActionInfo,
  type CommentsRendererOptions,
  defaultOptions,
  type FilledOptions,
} from './options';
import * as drawing from './renderComment';
import { ScrollAnchor } from './ScrollAnchor';
import * as sending from './sending';
import * as thread from './thread';
import * as upload from './upload';
import './comments.css';

export type { AfterCommentAction, CommentActionInfo, CommentPage, CommentsRendererOptions } from './options';

export type FormKind = 'compose' | 'edit';

export class CommentsRenderer {
  readonly options!: FilledOptions;
  readonly widget!: HTMLElement;
  readonly imageUploadApi = ImageUploadApi.getInstance();
  /** Actions available in the menus of comments. */
  readonly dropdownActions!: menu.MenuAction[];
  isDisposed = false;

  commentsList: HTMLElement | null = null;
  loadMoreButton: HTMLButtonElement | null = null;
  blankSlate: HTMLElement | null = null;
  spinner: Spinner | null = null;
  bethefirstBtn: HTMLButtonElement | null = null;

  /** Total number of comments on the server; null until the first page is loaded. */
  total: number | null = null;
  /** Number of comments loaded so far. */
  offset = 0;
  /** True until a page with comments has been rendered. */
  isEmpty = true;
  readonly _renderedComments = new Map<Id, true | { repliesRenderer: CommentsRenderer }>();
  /** The latest record of each comment. */
  readonly _commentsByID = new Map<Id, Comment>();
  /** New comments of this user that are already counted but not yet part of a loaded page. */
  readonly countedAhead = new Set<Id>();
  /** Replaced when the thread is emptied; async work compares it to skip stale renders. */
  renderToken = {};
  /** Scroll position to restore after the next page is rendered. */
  heldPlace: ScrollAnchor | null = null;
  hadFocusOnLoadMore = false;
  /** The subscription that updates "Today" and "Yesterday" when the user returns to the app. */
  dateWatcher = '';

  composeForm: HTMLFormElement | null = null;
  composeTextarea: CommentInput | null = null;
  composeImagePreview: HTMLElement | null = null;
  composeImageArea: HTMLElement | null = null;
  composeImageInput: HTMLElement | null = null;
  composeImageData: ImageVariants | null = null;
  composeBtn: HTMLButtonElement | null = null;

  editForm: HTMLFormElement | null = null;
  editTextarea: CommentInput | null = null;
  editImagePreview: HTMLElement | null = null;
  editImageArea: HTMLElement | null = null;
  editImageInput: HTMLElement | null = null;
  editImageData: ImageVariants | null = null;
  editBtn: HTMLButtonElement | null = null;
  _editCommentEl: HTMLElement | null = null;
  _editCommentData: Comment | null = null;
  /** The re-rendered comment, which replaces the old element. */
  _editCommentUpdatedEl: HTMLElement | null = null;

  private formContainers: Element[] = [];

  constructor(options: CommentsRendererOptions) {
    if (!options?.parent) return;
    const given = Object.entries(options).filter(([, value]) => value !== undefined);
    this.options = {
      ...defaultOptions,
      ...(Object.fromEntries(given) as unknown as CommentsRendererOptions),
    };
    this.dropdownActions = menu.menuActions.filter(action => !!this.options.showActions[action]);
    const order = this.isAscending ? 'asc' : 'desc';
    this.widget = domUtil.createEl('div', `comments-section sort-${order}`, null, { tabindex: -1 });
    for (const event of ['click', 'keypress'])
      domUtil.on(this.widget, event, '.comment-image img', this._onOpenImage.bind(this));
  }

  /** Whether the newest comment is last. */
  get isAscending(): boolean {
    return this.options.sort === 'ASC';
  }

  getWidget(): HTMLElement {
    return this.widget;
  }

  /** The field for a new comment; null if the user may not write one. */
  getComposeTextarea(): CommentInput | null {
    return this.composeTextarea;
  }

  getOffset(): number {
    return this.offset;
  }

  hasMore(): boolean {
    return !!this.total && this.total > this.offset;
  }

  setParentID(id: Id) {
    this.options.parentID = id;
  }

  setAccessorHypermedia(link?: HypermediaLink | null) {
    this.options.accessorLink = link ?? null;
  }

  setPageLink(path: string) {
    this.options.pageLink = path;
  }

  setRights(rights: string[]) {
    this.options.rights = rights;
  }

  readonly prepare = thread.prepare;
  readonly render = thread.render;
  readonly renderComment = thread.renderComment;
  readonly clearComments = thread.clearComments;
  readonly replaceComment = thread.replaceComment;
  readonly _onLoadMore = thread._onLoadMore;

  readonly _renderComment = drawing._renderComment;
  readonly _getFooter = footer._getFooter;
  readonly _getLiking = footer._getLiking;
  readonly _onFooterAction = footer._onFooterAction;
  readonly _onOpenImage = images._onOpenImage;

  readonly _onClickActions = menu._onClickActions;
  readonly _onChangeTranslation = changes._onChangeTranslation;
  readonly _onChangePublish = changes._onChangePublish;
  readonly _onDelete = changes._onDelete;

  readonly _renderComposeForm = composing._renderComposeForm;
  readonly keepDraft = composing.keepDraft;
  readonly showComposeForm = composing.showComposeForm;
  readonly hideComposeFormBehindBeTheFirst = composing.hideComposeFormBehindBeTheFirst;
  readonly _onSubmitForm = sending._onSubmitForm;
  readonly _followSending = sending._followSending;
  readonly _onUploadImage = upload._onUploadImage;
  readonly _renderImagePreview = upload._renderImagePreview;
  readonly _resetComposeImage = upload._resetComposeImage;

  readonly _onEdit = editing._onEdit;
  readonly _onCancelEdit = editing._onCancelEdit;
  readonly _onEditDone = editing._onEditDone;
  readonly _onFinishEdit = editing._onFinishEdit;

  /** Creates the thread of replies below a comment. */
  _createReplyRenderer(
    comment: HTMLElement,
    id: Id,
    rights: string[],
    page?: Comment['comments'],
  ): CommentsRenderer {
    const parent = domUtil.createEl('div', 'comment-replies');
    const repliesRenderer = new CommentsRenderer({
      parent,
      isReplyThread: true,
      showAuthorLinks: true,
      showLoadMoreButton: true,
      showComposeForm: true,
      sort: 'ASC',
      parentID: id,
      pageLink: this.options.pageLink,
      accessorLink: this.options.accessorLink,
      rights,
      useSynchronousRendering: true,
      recordFormContainer: this.recordFormContainer,
    });
    repliesRenderer.prepare();
    if (page) repliesRenderer.render(page);
    this._renderedComments.set(id, { repliesRenderer });
    comment.after(parent);
    return repliesRenderer;
  }

  findComment(id: Id): HTMLElement | undefined {
    const comments = [...(this.commentsList?.children ?? [])] as HTMLElement[];
    return comments.find(({ dataset }) => dataset.commentId === id);
  }

  /** Adjusts the counts after a comment was added or removed here. */
  count(change: 1 | -1) {
    this.total = (this.total ?? 0) + change;
    this.offset += change;
  }

  /** `parentID`: the thread's parent when the action was started. */
  notifyParent(
    callback: boolean | AfterCommentAction | undefined,
    parentID: Id | false,
    info?: CommentActionInfo,
  ) {
    if (typeof callback === 'function' && parentID && !this.isDisposed) callback(parentID, info);
  }

  showLoading() {
    if (this.spinner || !this.commentsList) return;
    this.spinner = new Spinner({ parent: this.commentsList, cssClass: 'loading-comments' });
    if (this.isAscending) this.commentsList.prepend(this.spinner.wrapper);
  }

  hideLoading() {
    if (!this.spinner) return;
    this.heldPlace = ScrollAnchor.of(this.commentsList?.querySelector(':scope > .comment'));
    requestAnimationFrame(() => {
      this.heldPlace = null;
    });
    this.spinner.wrapper.remove();
    this.spinner = null;
  }

  onError(error?: { type?: string; isUnasked?: boolean } | null) {
    if (!isAborted(error) && !error?.isUnasked)
      uiUtil.defaultOnError(we.i18n.get('rendering.comments.error'));
  }

  /** Resets the thread; call `prepare` before using it again. Drafts are kept. */
  empty() {
    this.forget();
    this.total = null;
    this.offset = 0;
    this.isEmpty = true;
    this.widget.classList.remove('hide-comments');
    this.widget.replaceChildren();
  }

  dispose() {
    this.isDisposed = true;
    this.forget();
    this.total = null;
    this.widget.remove();
  }

  readonly recordFormContainer = (container: Element) => {
    if (this.options.recordFormContainer) this.options.recordFormContainer(container);
    else this.formContainers.push(container);
  };

  private forget() {
    this.renderToken = {};
    AppVisibility.unsubscribe(this.dateWatcher);
    for (const entry of this._renderedComments.values()) if (entry !== true) entry.repliesRenderer.dispose();
    for (const container of this.formContainers) safeUnmount(container);
    this.formContainers = [];
    this._renderedComments.clear();
    this._commentsByID.clear();
    this.countedAhead.clear();
    this._editCommentEl = this._editCommentData = this._editCommentUpdatedEl = null;
    this.composeForm = this.editForm = null;
    this.composeTextarea = this.editTextarea = null;
    this.composeImageData = this.editImageData = null;
    this.commentsList = this.loadMoreButton = this.blankSlate = this.spinner = null;
    this.bethefirstBtn?.remove();
    this.bethefirstBtn = null;
    const { parentID } = this.options;
    if (parentID && composing.threadsWithForm.get(parentID) === this)
      composing.threadsWithForm.delete(parentID);
  }
}

declare global {
  interface WeUiRendering {
    CommentsRenderer?: typeof CommentsRenderer;
  }
}
export default zura.deploy('we.ui.rendering.CommentsRenderer', () => CommentsRenderer);
