/** What a post allows and shows. Each feature needs both the channel's permission and the post's own switch. */
import type { Post } from '~/foundation/server/records';

export const isHighlighted = ({ highlightingAllowed, highlighted }: Post): boolean =>
  !!(highlightingAllowed && highlighted);
export const canAcknowledge = ({ acknowledgingAllowed, acknowledgingEnabled }: Post): boolean =>
  !!(acknowledgingAllowed && acknowledgingEnabled);
export const canLike = ({ likingAllowed, likingEnabled }: Post): boolean =>
  !!(likingAllowed && likingEnabled);
export const canComment = ({ commentingAllowed, commentingEnabled }: Post): boolean =>
  !!(commentingAllowed && commentingEnabled);
export const canShare = ({ sharingAllowed, sharingEnabled }: Post): boolean =>
  !!(sharingAllowed && sharingEnabled);

/** Pictures and files in a post's text, which previews leave out. */
export const holdsMedia = (content = ''): boolean => /<img|<a [^>]*class="attachment plugin/.test(content);
