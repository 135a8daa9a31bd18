/** What the owner of a comments renderer can ask for, and what it is told in return. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { Comment, Id } from '~/foundation/server/records';

export type CommentAction = 'translate' | 'delete' | 'unpublish' | 'publish' | 'like' | 'edit' | 'reply';

export interface CommentActionInfo {
  /** What a deleted comment was before: hidden ones are in no count. */
  stateBeforeDelete?: 'unpublished' | 'published';
}

/** Runs after an action has succeeded, with the post or comment that the thread belongs to. */
export type AfterCommentAction = (parentID: Id, info?: CommentActionInfo) => unknown;

/** A page of the server's list, newest first. */
export interface CommentPage {
  data?: Comment[];
  total?: number;
}

export interface CommentsRendererOptions {
  /** Gets the thread as soon as it is prepared. */
  parent: Element;
  /** The thread holds the replies to one comment. */
  isReplyThread?: boolean;
  /** Names the post that each comment belongs to. */
  showParentPost?: boolean;
  showActions?: Partial<Record<CommentAction, boolean | AfterCommentAction>>;
  /** Names and pictures lead to profiles. */
  showAuthorLinks?: boolean;
  showHeadline?: string | false;
  /** Stands in an empty thread. */
  showBlankSlate?: string | false;
  /** A callback loads the next page itself and gets the button. */
  showLoadMoreButton?: boolean | ((button: HTMLElement) => unknown);
  /** A callback is told of each new comment. */
  showComposeForm?: boolean | AfterCommentAction;
  /** "ASC": the newest comment stands last. */
  sort?: 'ASC' | 'DESC';
  /** The post, or the comment that is answered. */
  parentID?: Id | false;
  /** Path of the page that shows the thread. */
  pageLink?: string | false;
  /** What the user may do in the thread; "CREATE": write in it. */
  rights?: string[];
  /** Who can be mentioned. */
  accessorLink?: HypermediaLink | null;
  /** Renders a page at once, not one comment per frame. */
  useSynchronousRendering?: boolean;
  /** Told of each form whose text field has to be taken down with the thread. */
  recordFormContainer?: (container: Element) => void;
}

type Defaults = Required<Omit<CommentsRendererOptions, 'parent' | 'recordFormContainer'>>;
export type FilledOptions = Defaults & Pick<CommentsRendererOptions, 'parent' | 'recordFormContainer'>;

export const defaultOptions: Defaults = {
  isReplyThread: false,
  showParentPost: false,
  showActions: {
    translate: true,
    delete: true,
    unpublish: true,
    publish: true,
    like: true,
    edit: true,
    reply: false,
  },
  showAuthorLinks: false,
  showHeadline: false,
  showBlankSlate: false,
  showLoadMoreButton: false,
  showComposeForm: false,
  sort: 'DESC',
  parentID: false,
  pageLink: false,
  rights: [],
  accessorLink: null,
  useSynchronousRendering: false,
};
