/** A collection: a post that contains other posts. */
import type { Id } from '../../src/foundation/server/records';
import { photoVariants } from '../media/pictures';
import type { StoredPost } from '../state';
import { paragraphs } from './markup';
import { personId } from './people';

/** The app replaces these elements with the list of posts. */
const preview = (id: Id) => `<div data-type="postPreview" data-post-id="${id}"></div>`;

/**
 * Only the parts that make a post a collection; the caller adds the rest. The previews follow the
 * order of the IDs, and the same IDs go into the source.
 */
export const collectionOf = (childrenIDs: Id[]): Pick<StoredPost, 'authorID' | 'contents' | 'source'> => ({
  authorID: personId('Isabel Fuchs'),
  source: { collection: { childrenIDs } },
  contents: {
    en_US: {
      title: 'Three stories from the air',
      teaser: 'A flight, a search and a wing: what you read most this year.',
      content:
        `<div class="editorial">${paragraphs('You asked for them again and again, so here they are in one place.')}</div>` +
        childrenIDs.map(preview).join(''),
      image: photoVariants('flight'),
    },
  },
});

/**
 * Changes the contained posts in place: their whole source is replaced by a link to the parent.
 * The returned array is new and has the collection at its end. Without children, it is only
 * appended.
 */
export function addCollection(posts: StoredPost[], collection: StoredPost): StoredPost[] {
  const childrenIDs = collection.source?.collection?.childrenIDs ?? [];
  for (const post of posts)
    if (childrenIDs.includes(post.id)) post.source = { collection: { parentID: collection.id } };
  return [...posts, collection];
}
