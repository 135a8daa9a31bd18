/** The box in a post of a collection that links to the next post and to all others. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Id, Post } from '~/foundation/server/records';
import { createAppLink, createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { getCollectionTitle } from '../../models/collections';
import { getPostPath } from '../../models/paths';
import type { LegacyPostPage } from '../LegacyPostPage';
import { getContents, getPostTitle, getPostType, type ShownPost } from './shownPost';

/**
 * Drops a final "-public" in upper or lower case, so "a1-Public" becomes "a1". A missing ID stays
 * undefined.
 */
const withoutEnding = (externalID?: string) => externalID?.replace(/-public$/i, '');
/**
 * Cuts at the first hyphen: "a1-b2-public" gives "a1". An ID without a hyphen comes back whole.
 */
const getFirstPart = (externalID?: string) => externalID?.split('-')[0];
/**
 * Two missing IDs are not a match; otherwise two posts without an external ID would count as the
 * same one.
 */
const isSame = (one?: string, other?: string) => !!one && one === other;

export function _renderCollectionSection(this: LegacyPostPage, parent: Post, box: HTMLElement) {
  const { renderer, post } = this;
  if (!renderer || !post) return;
  const contents = getContents(parent);
  const { posts } = renderer._getCollectionPosts(parent, contents.content);
  box.append(createTitle(parent));

  // Gives -1 if the shown post is not among the collection's posts. The external IDs are compared
  // without their ending, so "a1" finds "a1-public".
  const at = posts.findIndex(
    child => child.id === post.id || isSame(withoutEnding(child.externalID), withoutEnding(post.externalID)),
  );
  if (posts.length > 1) {
    const neighbours = domUtil.createEl('div', 'post-collection-list next-post', null, null, box);
    // With -1, `posts[at + 1]` would be the first post, which would then be offered as the next
    // one.
    if (at >= 0) addNeighbour(this, neighbours, posts, at);
  }
  const list = domUtil.createEl('div', 'post-collection-list all-posts', null, null, box);
  list.append(createTextEl('h3', 'bold', we.i18n.get('post.collection.allPosts')));
  domUtil.createEl('div', 'post-collection-all', null, null, list);
  list.append(...posts.map(child => this._renderCollectionPost(child)));
}

function createTitle(parent: Post): HTMLElement {
  const link = createAppLink(getPostPath(parent.id, 'collection'), 'post-link post-collection-title');
  link.textContent = getCollectionTitle(parent);
  return link;
}

/**
 * Needs at least two posts and a valid `at`. Of three posts, position 0 leads to the post at 1;
 * position 2 has no successor, so the post at 1 is offered as the previous one.
 */
function addNeighbour(page: LegacyPostPage, list: HTMLElement, posts: Post[], at: number) {
  const next = posts[at + 1];
  const kind = next ? 'next' : 'previous';
  list.append(createTextEl('h3', 'bold', we.i18n.get(`post.collection.${kind}Post`)));
  list.classList.toggle('previous', !next);
  const entry = page._renderCollectionPost(next ?? posts[at - 1]);
  entry.classList.add(`${kind}-post`);
  list.append(entry);
}

/** The current post is listed without a link. */
export function _renderCollectionPost(this: LegacyPostPage, child: Post): HTMLElement {
  // A post whose title is empty as plain text gets a title made from its type.
  const title = toPlainText(getContents(child).title) || getPostTitle(getPostType(child));
  if (isShown(child, this.post)) return createTextEl('span', 'post-collection-link current bold', title);
  const link = createAppLink(
    getPostPath(child.id, child.channel?.contentType),
    'post-link post-collection-link',
  );
  link.textContent = title;
  return link;
}

/**
 * Matches the post itself, the original of a shown translation, or an external ID with the same
 * first part. Gives false while no post is shown.
 */
export function isShown(
  { id, externalID }: { id: Id; externalID?: string },
  post: ShownPost | null,
): boolean {
  return (
    id === post?.id ||
    isSame(id, post?.original?.id) ||
    isSame(getFirstPart(externalID), getFirstPart(post?.externalID))
  );
}
