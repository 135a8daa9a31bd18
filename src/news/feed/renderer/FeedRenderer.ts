/**
 * Renders news in hand-built pages: channels with their latest posts, a list of posts, or a single post in full. The
 * owner loads the pages and passes them to `render`; the renderer makes no requests. The class holds the state, and the
 * modules in this folder implement its methods.
 */
import { zura } from '~/foundation/app/zura';
import type { Post } from '~/foundation/server/records';
import { selectPost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { appliesToConditions, checkCondition } from '../../models/collections';
import { getFeedScope } from '../feedScope';
import * as actions from './actions';
import * as badges from './badges';
import * as blankSlate from './blankSlate';
import * as collections from './collections';
import * as content from './content';
import * as images from './images';
import * as interactions from './interactions';
import * as links from './links';
import * as lists from './lists';
import {
  defaultOptions,
  type FeedRendererOptions,
  type FeedRendererType,
  type RenderedPost,
} from './options';
import * as postCard from './postCard';
import { replace } from './replace';
import * as texts from './texts';
import './feed.css';

export type { FeedRendererOptions, FeedRendererType, FeedResponse, RenderedPost } from './options';

/** The part of `WidgetMgr` that the renderer uses to render the widgets in a post. */
interface PostWidgets {
  render(element: HTMLElement): unknown;
  disposeWidgets(): void;
  dispose(): void;
}

export class FeedRenderer {
  readonly options!: FeedRendererOptions;
  readonly type!: FeedRendererType;
  readonly root!: HTMLElement;
  isDisposed = false;
  /** True until a page with entries has been rendered. */
  isEmpty = true;
  /** Total number of entries on the server; null until the first page is loaded. */
  total: number | null = null;
  isEOF = false;
  /** The last page was empty, regardless of `total`, because posts were unpublished meanwhile. */
  hasEnded = false;
  /** What the posts were loaded for (see `feedScope.ts`). */
  scope = getFeedScope();
  /** Number of entries loaded so far: channels on a dashboard, otherwise posts. */
  offset = 0;
  /** The elements of the channels. On a dashboard only those of the current page. */
  channels = new Map<string, HTMLElement>();
  /** In the order of the cards. */
  posts = new Map<string, RenderedPost>();
  blankSlate: HTMLElement | null = null;
  /** Counters and buttons of the full post, which can be updated separately. */
  likeCount: HTMLElement | null = null;
  commentCount: HTMLElement | null = null;
  likeButton: HTMLElement | null = null;
  bookmarkButton: HTMLElement | null = null;
  acknowledgeButton: HTMLElement | null = null;
  widgetMgr: PostWidgets | null = null;
  /** Replaced when the list is emptied; async work compares it to skip stale renders. */
  renderToken = {};
  /** Delays the cards after the first `afterCards` until the promise resolves. Applies once. */
  pause?: { afterCards: number; until: Promise<void> };

  constructor(options: FeedRendererOptions) {
    if (!options?.parent) return;
    const given = Object.entries(options).filter(([, value]) => value !== undefined && value !== null);
    this.options = { ...defaultOptions, ...(Object.fromEntries(given) as unknown as FeedRendererOptions) };
    this.type = this.options.type ?? 'dashboard';
    this.root = document.createElement('div');
    this.root.className = `feed-styling feed-type-${this.type}`;
    if (this.options.firstFeedItem) this.root.append(this.options.firstFeedItem);
    if (this.options.autoInsertIntoDOM) options.parent.append(this.root);
    if (this.options.listenForPostsChanges) we.cacheMgr.on('postsChanged', this.onPostsChanged);
  }

  getWidget(): HTMLElement {
    return this.root;
  }

  getOffset(): number {
    return this.offset;
  }

  setOffset(value: unknown) {
    this.offset = Number.parseInt(String(value), 10) || 0;
  }

  hasMore(): boolean {
    if (this.total === null) return !this.isEOF;
    return !this.hasEnded && this.total > 0 && this.total > this.offset;
  }

  readonly render = lists.render;
  readonly replace = replace;
  readonly renderChannel = lists.renderChannel;
  readonly renderPost = lists.renderPost;
  readonly showError = blankSlate.showError;
  readonly _showBlankSlate = blankSlate._showBlankSlate;
  readonly _hideBlankSlate = blankSlate._hideBlankSlate;

  readonly _initPost = postCard._initPost;
  readonly _getLink = links._getLink;
  readonly _getChannelLink = links._getChannelLink;
  readonly _getAuthorLink = links._getAuthorLink;
  readonly getPostImageURL = images.getPostImageURL;
  readonly _getPostImage = images._getPostImage;
  readonly _getAuthorImage = images._getAuthorImage;
  readonly _getImageCaption = texts._getImageCaption;
  readonly _getDraftBanner = texts._getDraftBanner;
  readonly _getHeadline = texts._getHeadline;
  readonly _getAuthorName = texts._getAuthorName;
  readonly _getPublishedDate = texts._getPublishedDate;
  readonly _getChannelName = texts._getChannelName;
  readonly _getKicker = texts._getKicker;
  readonly _getSubtitle = texts._getSubtitle;
  readonly _getTeaser = texts._getTeaser;
  readonly _getMetaInformation = texts._getMetaInformation;
  readonly _getContent = content._getContent;
  readonly _renderWidgets = content._renderWidgets;

  readonly _checkCondition = checkCondition;
  readonly _appliesToConditions = appliesToConditions;
  readonly _getCollectionPosts = collections._getCollectionPosts;
  readonly _renderCollection = collections._renderCollection;
  readonly _getCollectionLink = collections._getCollectionLink;

  readonly _getHighlightBadge = badges._getHighlightBadge;
  readonly _getAcknowledgeBadge = badges._getAcknowledgeBadge;
  readonly _getInteractions = interactions._getInteractions;
  readonly _initPostFooter = interactions._initPostFooter;
  readonly updateLikeCount = interactions.updateLikeCount;
  readonly updateCommentCount = interactions.updateCommentCount;
  readonly updateLikeButton = actions.updateLikeButton;
  readonly updateBookmarkButton = actions.updateBookmarkButton;
  readonly _getActionButtons = actions._getActionButtons;
  readonly _renderActionSharing = actions._renderActionSharing;
  readonly _getAcknowledgeButton = actions._getAcknowledgeButton;

  /** Runs a rendering step, either synchronously, in the next frame, or after `pause`. */
  _exec(step: () => void) {
    const { renderToken, pause } = this;
    const stepLater = () => {
      if (renderToken === this.renderToken) step();
    };
    if (pause && this.posts.size > pause.afterCards) {
      this.pause = undefined;
      void pause.until.then(stepLater);
    } else if (this.options.useSynchronousRendering) step();
    else requestAnimationFrame(stepLater);
  }

  /** Removes all but the first posts of a long list before its page is hidden. */
  trim() {
    if (this.type !== 'posts' || this.posts.size <= MAX_KEPT_POSTS) return;
    for (const [id, { el }] of [...this.posts].slice(KEPT_POSTS)) {
      el.remove();
      this.posts.delete(id);
    }
    this.offset = KEPT_POSTS;
    this.hasEnded = false;
  }

  /** Renders the cards of changed posts again: the given post's or all. */
  refreshPosts(postID?: unknown) {
    if (this.isDisposed || this.isEmpty) return;
    const entries = postID ? [this.posts.get(String(postID))] : [...this.posts.values()];
    for (const entry of entries) if (entry) this.refreshPost(entry);
  }

  _getStoredPost(id: string): Post | undefined {
    return selectPost(store.getState(), id);
  }

  empty() {
    this.forget();
    this.isEOF = false;
    this.root.replaceChildren(...(this.options.firstFeedItem ? [this.options.firstFeedItem] : []));
  }

  dispose() {
    this.isDisposed = true;
    we.cacheMgr.off('postsChanged', this.onPostsChanged);
    this.forget();
    this.root.remove();
  }

  private forget() {
    this.renderToken = {};
    this.isEmpty = true;
    this.total = null;
    this.offset = 0;
    this.channels.clear();
    this.posts.clear();
    this._hideBlankSlate();
    this.likeCount = this.commentCount = this.likeButton = this.bookmarkButton = null;
    this.acknowledgeButton = null;
    this.widgetMgr?.dispose();
    this.widgetMgr = null;
  }

  private readonly onPostsChanged = (postID: unknown) => this.refreshPosts(postID);

  private refreshPost(entry: RenderedPost) {
    const stored = this._getStoredPost(entry.data.id) ?? entry.data;
    entry.data = stored.channel ? stored : { ...stored, channel: entry.channel };
    const card = this._initPost(entry.data, entry.pIdx, entry.gIdx);
    entry.el.replaceWith(card);
    entry.el = card;
  }
}

const KEPT_POSTS = 15;
const MAX_KEPT_POSTS = 16;

declare global {
  interface WeUiRendering {
    FeedRenderer?: typeof FeedRenderer;
  }
}
export default zura.deploy('we.ui.rendering.FeedRenderer', () => FeedRenderer);
