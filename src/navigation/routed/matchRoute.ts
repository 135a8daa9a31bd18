/** Matches app paths against route patterns. */

/** Regular expressions for path parameters. */
export enum RoutePattern {
  CHANNEL_TYPE = 'articles|pictures|updates|posts',
  CHANNEL_PAGE_MODE = 'archive|channel',
  POST_TYPE = 'article|picture|update|post|collection',
  OBJECT_ID = '[a-zA-Z0-9]{24}',
  NUMBER = '[0-9]+',
}

type Parameter = [name: string, pattern?: RoutePattern];
/** One entry per path segment: a fixed text or a parameter. */
export type PathPattern = (string | Parameter)[];
export type RouteParameters = Record<string, string | undefined>;

/** Returns the parameters if the path starts with the pattern, otherwise null. */
export function matchPath(path: string, pattern: PathPattern): RouteParameters | null {
  const segments = path
    .replace(/[?#].*$/, '')
    .split('/')
    .filter(Boolean);
  const parameters: RouteParameters = {};
  for (const [index, expected] of pattern.entries()) {
    const segment = segments[index];
    if (!segment) return null;
    const [name, rule] = typeof expected === 'string' ? [undefined, expected] : expected;
    if (rule && !new RegExp(`^(?:${rule})$`, 'i').test(segment)) return null;
    if (name) parameters[name] = segment;
  }
  return parameters;
}
