/**
 * Everything below "/content/": menu folders, pages, the people directory and plugins. News and chat have their own
 * rules.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { NavigationData } from '../page';
import { chatRules } from './chatRules';
import { newsRules } from './newsRules';
import { type ContentPath, parseContentPath, pathOf, type RuleGroup, type Visit } from './Visit';
import { rememberWantedPage } from './wantedPage';

/**
 * Compared with the third segment, which is the kind of post in a news path:
 * content/news/article/5 gives "article". On phones, routed pages of these kinds open as overlays.
 */
const postOverlays = ['article', 'update', 'picture', 'post', 'collection'];
/**
 * Not anchored, so 24 letters or digits in a row anywhere in the segment are enough.
 */
const objectID = /[a-z0-9]{24}/i;

/**
 * Returning false passes the path on to the rules for signed-in users and finally to the home
 * page. The order matters: a path that the router handles never reaches the rules further down.
 */
export const contentRules: RuleGroup = async visit => {
  const { path, segments, data, isFirst, show } = visit;
  const [first, kind, id, fourth, fifth] = segments;
  if (first !== 'content') return false;
  const isSignedIn = !!we.authMgr.getUser();
  // A visitor without a user gets this far only in the public area, as the gate stops the others.
  // The page still opens now, and it is also kept for after a sign-in.
  if (!isSignedIn && isFirst) rememberWantedPage(path, data);

  if (isRouted(visit)) return openRoutedPage(visit);
  if (kind === 'menu' && id) {
    const { MenuFolderPage } = await import('../pages/MenuFolderPage');
    return show(new MenuFolderPage(), { menuItemID: id }, pathOf('/content/menu', id));
  }
  if (kind === 'news') return newsRules(visit);
  if (kind === 'journeys' && id === 'posts') {
    const { JourneyPostPage } = await import('~/news/posts/journey/JourneyPostPage');
    const isPreview = fifth === 'preview';
    const address = pathOf('/content/journeys/posts', fourth, isPreview && 'preview');
    return show(new JourneyPostPage(), { postID: fourth, isPreview }, address);
  }

  // All kinds below need an id, so "content" or "content/page" alone matches nothing here.
  if (!kind || !id) return false;
  const content = parseContentPath(segments);
  if (kind === 'page' || kind === 'embed') {
    const { StaticPage } = await import('~/content/pages/StaticPage');
    return show(new StaticPage(), { ...content.idParameter, pageType: kind }, content.address);
  }
  // Signed-out visitors skip the directory and the chat, and these kinds then open as plugins
  // below.
  if (isSignedIn && kind === 'network') return openDirectory(visit, content);
  if (isSignedIn && kind === 'chat') return chatRules(visit, content);

  const { PluginPage } = await import('~/content/plugins/PluginPage');
  // For content/shop/5/i/a/b with the query ?x=1 this gives a/b?x=1. The address passed to show
  // stays /content/shop/5/i, without the deep link.
  const deepLink = content.rest.join('/') + getQuery(data);
  return show(new PluginPage(), { ...content.idParameter, pluginID: kind, deepLink }, content.address);
};

/** On phones the address bar does not change, so the query is in the navigation data. */
function getQuery(data?: NavigationData): string {
  if (!App.isMobile) return location.search;
  // Accepts the query with or without its question mark: "x=1" and "?x=1" both become "?x=1", and
  // an empty query adds nothing.
  const query = data?.search?.replace(/^\?/, '');
  return query ? `?${query}` : '';
}

/** Whether a route shows this path. */
function isRouted({ segments: [, kind, , mark], data }: Visit): boolean {
  const isReworked = FlagMgr.has(FeatureFlag.PAGES_REWORK) && !data?.preventRouterNavigation;
  // The route needs a menu item. Pages that are named by their installation may have none.
  if (isReworked && (kind === 'news' || (kind === 'page' && mark !== 'i'))) return true;
  // Applies to every kind, also to "menu" or "chat", if a plugin of that name is a web component.
  return !!kind && !!we.authMgr.getPlugin(kind)?.webcomponentPlugin;
}

async function openRoutedPage({ segments, data, show }: Visit): Promise<boolean> {
  const { RoutedPage } = await import('../routed/RoutedPage');
  const [, kind, id = ''] = segments;
  const url = `/${segments.join('/')}`;
  const hasMenuItem = (kind === 'news' || kind === 'page') && objectID.test(id);
  // These values win over the navigation data, even when undefined: an old menuItemID is cleared
  // if the path has none. A false forceOverlay becomes undefined.
  const parameters = {
    url,
    menuItemID: hasMenuItem ? id : undefined,
    forceOverlay: !!data?.forceOverlay || (App.isMobile && postOverlays.includes(id)) || undefined,
  };
  return show(new RoutedPage(url, { ...data, ...parameters }), parameters, url);
}

async function openDirectory({ show }: Visit, { idParameter, address }: ContentPath): Promise<boolean> {
  // If both flags are set, the new directory wins over the searchable one.
  if (we.authMgr.hasFlag(FeatureFlag.NEW_EMPLOYEE_DIR)) {
    const { EmployeeDirectoryPage } = await import('~/user/directory/EmployeeDirectoryPage');
    return show(new EmployeeDirectoryPage(), idParameter, address);
  }
  if (we.authMgr.hasFlag(FeatureFlag.PREVIEW_EMPLOYEE_DIRECTORY_SEARCH_DESKTOP)) {
    const { SearchableDirectoryPage } = await import('~/user/directory/SearchableDirectoryPage');
    return show(new SearchableDirectoryPage(), idParameter, address);
  }
  const { NetworkPage } = await import('~/user/directory/NetworkPage');
  return show(new NetworkPage(), idParameter, address);
}
