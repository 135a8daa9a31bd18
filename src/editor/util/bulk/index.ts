/** What can be done with several selected posts at once, each after a confirmation. */
export { deletePosts } from './deletePosts';
export { publishPosts, unpublishPosts } from './publishPosts';
export { copyPosts, movePosts } from './transferPosts';
