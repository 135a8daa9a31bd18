/** How `returnToPlace` finds a post's card and its link, in each generation of the lists. */
import type { Id } from '~/foundation/server/records';
import type { ListEntry } from '~/navigation/returnToPlace';

export const getListEntry = (postID: Id): ListEntry => ({
  card: `:is(.feed-post, .news-feed-post)[data-post-id="${CSS.escape(postID)}"]`,
  links: ['.headline-link', ':is(.news-feed-post-link, .post-link):not([tabindex="-1"])'],
});
