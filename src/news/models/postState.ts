/** Which features a post has. Each must be allowed by the channel and enabled for the post. */
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Post } from '~/foundation/server/records';

export const isHighlighted = ({ highlightingAllowed, highlighted }: Post): boolean =>
  !!(highlightingAllowed && highlighted);
export const canAcknowledge = ({ acknowledgingAllowed, acknowledgingEnabled }: Post): boolean =>
  !!(acknowledgingAllowed && acknowledgingEnabled);
export const canLike = ({ likingAllowed, likingEnabled }: Post): boolean =>
  !!(likingAllowed && likingEnabled);
export const canComment = ({ commentingAllowed, commentingEnabled }: Post): boolean =>
  !!(commentingAllowed && commentingEnabled);
/** Not if there is nothing to read and this user may not write. */
export const offersComments = (post: Post): boolean =>
  canComment(post) &&
  (!!post.comments?.total || post.comments?.rights?.includes(AccessRight.CREATE) !== false);
export const canShare = ({ sharingAllowed, sharingEnabled }: Post): boolean =>
  !!(sharingAllowed && sharingEnabled);

/** Whether the text contains pictures or files, which previews leave out. */
export const holdsMedia = (content = ''): boolean => /<img|<a [^<>]*class="attachment plugin/.test(content);
