/** Compares app paths with the patterns of the routes. */

/** What a parameter of a path may be. */
export enum RoutePattern {
  CHANNEL_TYPE = 'articles|pictures|updates|posts',
  CHANNEL_PAGE_MODE = 'archive|channel',
  POST_TYPE = 'article|picture|update|post|collection',
  OBJECT_ID = '[a-zA-Z0-9]{24}',
  NUMBER = '[0-9]+',
}

type Parameter = [name: string, pattern?: RoutePattern];
/** One entry for each segment of the path: what stands there, or what is read from there. */
export type PathPattern = (string | Parameter)[];
export type RouteParameters = Record<string, string | undefined>;

/** The parameters of a path that begins with the pattern, whatever follows. Null for any other path. */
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
