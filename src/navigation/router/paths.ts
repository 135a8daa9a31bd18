/** Parses the page's URL: the path to route, and the segments added by dialogs and viewers. */

import { dialogSegments } from '~/ui/widgets/dialog/dialogHistory';

const viewerSegment = /(^|\/)photo-view(?=\/|$)/g;
/** Only the first segment names the front end: plugins have their own paths below theirs. */
const areaSegment = /^(?:admin|control)\//;
const adminSegment = /^admin\//;
/** Prefix of shared links, which phones open in the installed app. */
const sharedLinkPrefix = /^openlink(\/|$)/;

export const trimSlashes = (path: string) => path.replace(/^\/+|(?<!\/)\/+$/g, '');
export const withoutSegments = (path: string) => path.replace(dialogSegments, '').replace(viewerSegment, '');
const withoutArea = (path: string) => path.replace(areaSegment, '');
export const withoutAdmin = (path: string) => path.replace(adminSegment, '');
export const withoutSharedLinkPrefix = (path: string) => path.replace(sharedLinkPrefix, '');

/** The first path segment of the current front end, with its trailing slash. */
export function getArea(): string {
  const { authMgr } = we;
  if (authMgr.isControlPanel()) return 'control/';
  if (authMgr.isPrivilegedArea()) return 'admin/';
  return authMgr.isAccessPage() ? 'access/' : '';
}

/** Adds the administration's first segment to app paths, which would otherwise lead to the client. */
export const withArea = (path: string) =>
  we.authMgr.isPrivilegedArea() && !/^\/?(?:admin|control)(?![^/?])/.test(path)
    ? `/${getArea()}${path.replace(/^\/+/, '')}`.replace(/\/$/, '')
    : path;

export const hasViewer = (path: string) => path.search(viewerSegment) >= 0;
/** The segments at the end of a path that belong to dialogs and viewers, each with a leading slash. */
export const getSegments = (path: string) =>
  path.slice(withoutSegments(path).replace(/\/$/, '').length).replace(/\/$/, '');

/** The path without the front end's first segment and without the segments of dialogs and viewers. */
export const getRoutablePath = (path = location.pathname) =>
  trimSlashes(withoutSegments(withoutArea(trimSlashes(path))));

/** Also without a page number at the end, which administration pages change without being routed again. */
export const getRoutedPath = (path = location.pathname) => {
  const routable = getRoutablePath(path);
  return we.authMgr.isClient() ? routable : routable.replace(/(^|\/)1$/, '');
};

/** Converts a URL of this site to an app path. */
export const toAppPath = (address: string) =>
  address === location.origin || address.startsWith(`${location.origin}/`)
    ? address.slice(location.origin.length) || '/'
    : address;

/** Separates path and query, which can also follow a "#". */
export function splitPath(address = ''): { path: string; search?: string } {
  const [path, search] = address.split(/[?#]/);
  return { path: trimSlashes(path), search };
}

/** The page's own path, without the segments of dialogs and viewers. */
export const getPageURL = () => withoutSegments(location.pathname).replace(/\/$/, '').replace(/\/1$/, '');

/** Paths on the app's host that lead out of the app. */
export const isExternalPath = (path: string) => path.startsWith('external');
