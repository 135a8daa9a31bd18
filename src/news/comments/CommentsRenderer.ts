/**
 * Draws one thread of comments: those of a post, the answers to a comment, or what somebody has written lately. Its
 * owner fetches the pages of comments and hands them to `render`; only further answers are fetched here.
 */
import { domUtil } from '../../foundation/app/domUtil';
import { zura } from '../../foundation/app/zura';
import type { HypermediaLink } from '../../foundation/server/links/HypermediaLink';
import type { Id } from '../../foundation/server/records';
import {
  type CommentPage,
  type CommentsRendererOptions,
  defaultOptions,
  type FilledOptions,
} from './options';

export type { AfterCommentAction, CommentActionInfo, CommentPage, CommentsRendererOptions } from './options';

/** What the pages use of the text field in a form. */
export interface CommentField {
  value: string;
  focus(): void;
  readonly(on: boolean): void;
}

export class CommentsRenderer {
  readonly options!: FilledOptions;
  readonly widget!: HTMLElement;
  commentsList: HTMLElement | null = null;
  loadMoreButton: HTMLButtonElement | null = null;
  bethefirstBtn: HTMLButtonElement | null = null;
  composeTextarea: CommentField | null = null;
  /** How many comments the server has; null until it says so. */
  total: number | null = null;
  /** How many of them have come. */
  offset = 0;
  isEmpty = true;
  isDisposed = false;

  constructor(options: CommentsRendererOptions) {
    if (!options?.parent) return;
    this.options = { ...defaultOptions, ...options };
    this.widget = domUtil.createEl('div', 'comments-section', null, { tabindex: -1 });
  }

  getWidget(): HTMLElement {
    return this.widget;
  }

  /** The field for a new comment, for those who may write one. */
  getComposeTextarea(): CommentField | null {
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

  /** Builds the thread; needed once before the first page, and again after `empty`. */
  prepare() {
    this.commentsList = domUtil.createEl('div', 'comments-list', null, null, this.widget);
    this.options.parent.append(this.widget);
  }

  render(_page: CommentPage) {}

  showComposeForm(_focus?: boolean) {}

  hideComposeFormBehindBeTheFirst() {}

  showLoading() {}

  hideLoading() {}

  onError(_error?: unknown) {}

  empty() {
    this.widget.replaceChildren();
    this.total = null;
    this.offset = 0;
    this.isEmpty = true;
  }

  dispose() {
    this.isDisposed = true;
    this.widget.remove();
  }
}

declare global {
  interface WeUiRendering {
    CommentsRenderer?: typeof CommentsRenderer;
  }
}
export default zura.deploy('we.ui.rendering.CommentsRenderer', () => CommentsRenderer);
