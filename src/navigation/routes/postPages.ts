/** Loads a post and its lists of people. Always from here, so that code fetched ahead is the code that a route needs. */
export const loadPostPage = () => import('~/news/posts/LegacyPostPage');
export const loadNewPostPage = () => import('~/news/posts/PostPage');
export const loadUserList = () => import('~/news/posts/UserList');
