/**
 * The only imports of the post page and the lists of people, so that prefetching loads the same chunks as the routes.
 */
export const loadPostPage = () => import('~/news/posts/LegacyPostPage');
export const loadNewPostPage = () => import('~/news/posts/PostPage');
export const loadUserList = () => import('~/news/posts/UserList');
