/** All routes. The first match wins. */
import type { ComponentType } from 'react';
import { returnToPlace } from '../returnToPlace';
import { AboutAppRoute } from './about/AboutAppRoute';
import { AboutDependenciesRoute } from './about/AboutDependenciesRoute';
import { ExternalRoute } from './ExternalRoute';
import { matchPath, type PathPattern, type RouteParameters, RoutePattern } from './matchRoute';
import { NotFoundRoute } from './NotFoundRoute';

/**
 * `findRoute` goes through the routes and their patterns in order and returns the first match with
 * its parameters; `loadRoute` uses it to prepare a screen. As `matchPath` also accepts paths that
 * are longer than the pattern, longer and more specific patterns must stand before shorter and
 * more general ones. The route objects are shared, and each keeps its component once it is loaded.
 */
interface Route {
  /** The first matching pattern provides the parameters. */
  patterns: PathPattern[];
  /** Undefined until the screen's code is loaded. */
  Component?: ComponentType;
  /** Loads screens that belong to other areas. */
  load?(): Promise<ComponentType>;
  /** Called while the previous page is still shown. */
  beforeShow?(parameters: RouteParameters): void;
}

const { CHANNEL_TYPE, CHANNEL_PAGE_MODE, POST_TYPE, OBJECT_ID, NUMBER } = RoutePattern;
const archive: PathPattern = ['content', 'news', ['mode', CHANNEL_PAGE_MODE], ['id', OBJECT_ID]];
const archiveOfType: PathPattern = [...archive, ['type', CHANNEL_TYPE]];
const post: PathPattern = ['content', 'news', ['type', POST_TYPE], ['id', OBJECT_ID]];

/**
 * The page and news routes must stay above the plugin route, whose `pluginId` accepts any text and
 * would also match `page` and `news`.
 */
const routes: Route[] = [
  { patterns: [['about', 'app']], Component: AboutAppRoute },
  { patterns: [['about', 'dependencies']], Component: AboutDependenciesRoute },
  {
    patterns: [['content', 'page', ['id', OBJECT_ID]]],
    load: async () => (await import('~/content/pages/StaticPageRoute')).StaticPageRoute,
  },
  {
    patterns: [[...archiveOfType, ['offset', NUMBER]], archiveOfType, archive],
    // With `archive` as the first pattern, a path ending in `/updates/20` would match without its
    // `type` and `offset`.
    load: async () => (await import('~/news/channels/ChannelArchiveRoute')).ChannelArchiveRoute,
  },
  {
    patterns: [[...post, 'comments', ['commentId', OBJECT_ID]], [...post, 'comments'], post],
    load: async () => (await import('~/news/posts/NewsPostRoute')).NewsPostRoute,
    // The three patterns all require an `id`, so the default only satisfies the type.
    beforeShow: ({ id = '' }) => returnToPlace.remember(id),
  },
  {
    patterns: [['content', 'news', ['id', OBJECT_ID]]],
    load: async () => (await import('~/news/feed/NewsPageRoute')).NewsPageRoute,
  },
  {
    patterns: [['content', ['pluginId'], ['menuItemId', OBJECT_ID]]],
    load: async () => (await import('~/content/plugins/PluginRoute')).PluginRoute,
  },
  { patterns: [['external']], Component: ExternalRoute },
  { patterns: [[]], Component: NotFoundRoute },
];

export function findRoute(path: string): { route: Route; parameters: RouteParameters } {
  for (const route of routes)
    for (const pattern of route.patterns) {
      const parameters = matchPath(path, pattern);
      if (parameters) return { route, parameters };
    }
  // The empty pattern of the last route matches every path, so this is reached only if that route
  // is removed or changed.
  throw new Error(`No route for ${path}`);
}

/** Loads a route's code before its page is shown, so that it renders immediately. */
export async function loadRoute(path: string) {
  const { route, parameters } = findRoute(path);
  // Runs on each call, even if the code is loaded already, and before the first `await`, while the
  // previous page is still there.
  route.beforeShow?.(parameters);
  // `load` is called only while there is no component. If it fails, the field stays empty and the
  // next call tries again.
  route.Component ??= await route.load?.();
}
