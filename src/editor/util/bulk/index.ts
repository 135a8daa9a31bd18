/** Operations on several selected posts, each with a confirmation. */
export { deletePosts } from './deletePosts';
export { publishPosts, unpublishPosts } from './publishPosts';
export { copyPosts, movePosts } from './transferPosts';
