/** Options and callbacks of `CommentsRenderer`. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { Comment, Id } from '~/foundation/server/records';

export type CommentAction = 'translate' | 'delete' | 'unpublish' | 'publish' | 'like' | 'edit' | 'reply';

export interface CommentActionInfo {
  /** The deleted comment's previous state. Unpublished comments are not counted. */
  stateBeforeDelete?: 'unpublished' | 'published';
}

/** Called after an action has succeeded, with the id of the post or comment that the thread belongs to. */
export type AfterCommentAction = (parentID: Id, info?: CommentActionInfo) => unknown;

/** A page of comments from the server, newest first. */
export interface CommentPage {
  data?: Comment[];
  total?: number;
}

export interface CommentsRendererOptions {
  /** The thread is appended to it by `prepare`. */
  parent: Element;
  /** Whether the thread contains the replies to a comment. */
  isReplyThread?: boolean;
  /** Shows the post that each comment belongs to. */
  showParentPost?: boolean;
  showActions?: Partial<Record<CommentAction, boolean | AfterCommentAction>>;
  /** Links names and pictures to profiles. */
  showAuthorLinks?: boolean;
  showHeadline?: string | false;
  /** Text for an empty thread. */
  showBlankSlate?: string | false;
  /** A callback replaces the built-in loading. It receives the button and loads the next page. */
  showLoadMoreButton?: boolean | ((button: HTMLElement) => unknown);
  /** A callback is called after each new comment. */
  showComposeForm?: boolean | AfterCommentAction;
  /** "ASC": the newest comment is last. */
  sort?: 'ASC' | 'DESC';
  /** Id of the post or of the comment that is replied to. */
  parentID?: Id | false;
  /** Path of the page that contains the thread. */
  pageLink?: string | false;
  /** The user's rights in the thread. "CREATE" allows new comments. */
  rights?: string[];
  /** Link to the people who can be mentioned. */
  accessorLink?: HypermediaLink | null;
  /** Renders a page at once instead of one comment per frame. */
  useSynchronousRendering?: boolean;
  /** Called with the container of each form field, which must be unmounted with the thread. */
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
