/** What the page's URL says: the path to route, and which dialogs and viewers had an entry of their own. */

import { dialogSegments } from '~/ui/widgets/dialog/dialogHistory';

const viewerSegment = /(^|\/)photo-view(?=\/|$)/g;
const areaSegment = /(^|\/)(?:admin|control)\//;
const adminSegment = /(^|\/)admin\//;

export const trimSlashes = (path: string) => path.replace(/^\/+|\/+$/g, '');
export const withoutSegments = (path: string) => path.replace(dialogSegments, '').replace(viewerSegment, '');
const withoutArea = (path: string) => path.replace(areaSegment, '$1');
export const withoutAdmin = (path: string) => path.replace(adminSegment, '$1');

/** The first segment, with its slash, of the front end that runs. */
export function getArea(): string {
  const { authMgr } = we;
  if (authMgr.isControlPanel()) return 'control/';
  if (authMgr.isPrivilegedArea()) return 'admin/';
  return authMgr.isAccessPage() ? 'access/' : '';
}

/** App paths of the administration's front ends lie below its first segment, without which they would lead out. */
export const withArea = (path: string) =>
  we.authMgr.isPrivilegedArea() && !/^\/?(?:admin|control)(?![^/?])/.test(path)
    ? `/${getArea()}${path.replace(/^\/+/, '')}`.replace(/\/$/, '')
    : path;

export const hasViewer = (path: string) => path.search(viewerSegment) >= 0;
/** The dialog and viewer segments at the end of a path, each with its slash before it. */
export const getSegments = (path: string) =>
  path.slice(withoutSegments(path).replace(/\/$/, '').length).replace(/\/$/, '');

/** The path below the front end's own first segment, without what dialogs and viewers have added. */
export const getRoutablePath = (path = location.pathname) =>
  trimSlashes(withoutSegments(withoutArea(trimSlashes(path))));

/** The same without a page number at the end, which administration pages change without being routed again. */
export const getRoutedPath = (path = location.pathname) => {
  const routable = getRoutablePath(path);
  return we.authMgr.isClient() ? routable : routable.replace(/(^|\/)1$/, '');
};

/** An app path for a URL of this site, which may be absolute. */
export const toAppPath = (address: string) =>
  address === location.origin || address.startsWith(`${location.origin}/`)
    ? address.slice(location.origin.length) || '/'
    : address;

/** Splits off the query, which may also stand behind an anchor. */
export function splitPath(address = ''): { path: string; search?: string } {
  const [path, search] = address.split(/[?#]/);
  return { path: trimSlashes(path), search };
}

/** The URL of the page itself, to come back to. */
export const getPageURL = () => withoutSegments(location.pathname).replace(/\/$/, '').replace(/\/1$/, '');

/** Paths on the app's host that do not belong to the app. */
export const isExternalPath = (path: string) => path.startsWith('external');
