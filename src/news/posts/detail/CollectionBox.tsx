/** Box in a post of a collection, with links to the next post and to all others. */
import type { Post } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { PostLink } from '../../cards/PostLink';
import {
  appliesToConditions,
  getCollectionPosts,
  getCollectionTitle,
  getParentCollection,
} from '../../models/collections';
import { PostModel } from '../../models/PostModel';
import { usePost } from '../../queries/newsHooks';
import { isShown } from '../postView/collection';
import { getContents, getPostTitle, getPostType } from '../postView/shownPost';

/**
 * Renders nothing for a post without a parent collection or one for which `appliesToConditions` is
 * false.
 */
export function CollectionBox({ data }: { data: Post }) {
  // Only the collection's own record contains all its posts.
  const parent = getParentCollection(data);
  // Until the collection's own record is available, the parent found in the post stands in for it,
  // so the box can appear at once and fill up later.
  const collection = usePost(parent?.id).data ?? parent;
  if (!collection || !appliesToConditions(data)) return null;
  const { posts } = getCollectionPosts(collection, getContents(collection).content);
  // Is -1 if the post is not in the list. `next` would then be the first post, but `neighbour` is
  // false, and no entry is marked as current.
  const index = posts.findIndex(child => isShown(child, data));
  const next = posts[index + 1];
  // In a list of three, the first post leads to the second, and the last, having no next one,
  // leads back to the second under the heading for the previous post. A single post has no
  // neighbour.
  const neighbour = index >= 0 && (next ?? posts[index - 1]);
  return (
    <div className="post-collection short">
      <PostLink post={new PostModel(collection)} classes={['post-collection-title']}>
        {getCollectionTitle(collection)}
      </PostLink>
      {neighbour && (
        <div className="post-collection-list next-post">
          <h3>{we.i18n.get(next ? 'post.collection.nextPost' : 'post.collection.previousPost')}</h3>
          <Entry post={neighbour} />
        </div>
      )}
      {posts.length > 0 && (
        <div className="post-collection-list all-posts">
          <h3>{we.i18n.get('post.collection.allPosts')}</h3>
          {posts.map(child => (
            <Entry key={child.id} post={child} isCurrent={child === posts[index]} />
          ))}
        </div>
      )}
    </div>
  );
}

/**
 * A post without a title is named after its type. The current post is plain text, since a link
 * would lead to the page already shown.
 */
function Entry({ post, isCurrent }: { post: Post; isCurrent?: boolean }) {
  const title = toPlainText(getContents(post).title) || getPostTitle(getPostType(post));
  if (isCurrent) return <span className="post-collection-link current">{title}</span>;
  return (
    <PostLink post={new PostModel(post)} classes={['post-collection-link']}>
      {title}
    </PostLink>
  );
}
