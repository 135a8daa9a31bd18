/** Everything below "/content/news/": posts and their lists of people, channels, and feeds. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { Page } from '../page';
import { loadNewPostPage, loadPostPage, loadUserList } from './postPages';
import { pathOf, type RuleGroup, type Visit } from './Visit';

const postKinds = ['post', 'article', 'update', 'picture', 'collection'];
const archiveKinds = ['archive', 'channel'];
/**
 * Any other content gives the type null and "posts" in the address.
 */
const channelContents = ['articles', 'pictures', 'updates'];

/**
 * A function, not a constant, so that flags that change while the app runs count from the next
 * navigation on.
 */
const isNewGeneration = () => FlagMgr.has(FeatureFlag.NEWS_FEED_V2);

/**
 * The kinds count only if an id follows. Otherwise the segment is taken as the menu item of a
 * feed: content/news/post opens the feed "post".
 */
export const newsRules: RuleGroup = async visit => {
  const [, , kind, id] = visit.segments;
  if (!kind) return false;
  if (id && postKinds.includes(kind)) return (await postListRules(visit)) || openPost(visit);
  if (id && archiveKinds.includes(kind)) return openArchive(visit);
  return openFeed(visit);
};

/** Lists of people are pages on phones. Desktops show them in a dialog above the post. */
async function postListRules({ segments, show }: Visit): Promise<boolean> {
  const [, , kind, postID, part, commentID, commentPart] = segments;
  // Returning false lets the caller open the post itself, so desktops and visitors get the post
  // for these URLs.
  if (!App.isMobile || !we.authMgr.getUser()) return false;
  const post = pathOf('/content/news', kind, postID);

  if (part === 'likes') {
    const { UserList } = await loadUserList();
    return show(new UserList(), { postID, type: 'likes' }, `${post}/likes`);
  }
  if (part === 'comments' && commentPart === 'likes') {
    const { UserList } = await loadUserList();
    // The list expects the comment's id under the name postID: for post/5/comments/6/likes that is
    // 6.
    const parameters = { postID: commentID, type: 'commentLikes' };
    return show(new UserList(), parameters, `${post}/comments/${commentID}/likes`);
  }
  if (part === 'statistics') {
    const { postStatistics } = await import('~/editor/statistics/PostStatistics');
    return show(postStatistics, { postID }, `${post}/statistics`);
  }
  return false;
}

async function openPost({ segments, show }: Visit): Promise<boolean> {
  const [, , kind, postID, part, detail] = segments;
  // For article/5/comments/create, the comments are scrolled to and focused, and commentID is
  // "create" as well. The referrer is read before show replaces the current page.
  const parameters = {
    postID,
    postType: kind === 'post' ? null : kind,
    ...(part === 'comments' && {
      scrollToComments: true,
      focusComments: detail === 'create',
      commentID: detail,
    }),
    referrer: NavigationMgr.getPage()?.id,
  };
  // Collections use the old page whatever the flag says.
  const page: Page =
    isNewGeneration() && kind !== 'collection'
      ? (await loadNewPostPage()).postPage
      : (await loadPostPage()).legacyPostPage;
  // The address names just the post, so the part about comments disappears from it.
  return show(page, parameters, pathOf('/content/news', kind, postID));
}

async function openArchive({ segments, show }: Visit): Promise<boolean> {
  // An offset from the URL is a string, the default is the number 3. So channel/5 gets the address
  // channel/5/posts/3, and archive/5/updates/0/page keeps its "0".
  const [, , kind, installationID, content, offset = 3, last] = segments;
  const type = channelContents.includes(content) ? content : null;
  const asPage = last === 'page';
  const page: Page = isNewGeneration()
    ? (await import('~/news/channels/ArchivePage')).archivePage
    : (await import('~/news/channels/LegacyArchivePage')).legacyArchivePage;
  const address = pathOf(
    '/content/news',
    kind,
    installationID,
    type ?? 'posts',
    `${offset}`,
    asPage && 'page',
  );
  return show(page, { installationID, type, offset, asPage }, address);
}

async function openFeed({ segments: [, , menuItemID], show }: Visit): Promise<boolean> {
  let page: Page | null;
  if (isNewGeneration()) page = new (await import('~/news/feed/FeedPage')).FeedPage();
  else {
    // The eager mode puts the old feed into the chunk of this file, so opening it needs no further
    // request.
    const { LegacyFeedPage } = await import(/* webpackMode: 'eager' */ '~/news/feed/LegacyFeedPage');
    // The old feed is reused from the cache for the same menu item. The new one is created each
    // time.
    page = we.cacheMgr.getView<Page>('feed', menuItemID) ?? new LegacyFeedPage();
  }
  return show(page, { menuItemID }, pathOf('/content/news', menuItemID));
}
