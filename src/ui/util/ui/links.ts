/**
 * Functions for the URLs of links: whether they lead into the app, whether they are safe to open, and how to write
 * them.
 */

import { App } from '~/foundation/app/App';
import { appSchemeRegex } from '~/foundation/state/links/urlPatterns';
import { parseStored } from '../inertHtml';
import { type EmbedMode, environment } from './environment';
import { scrollToElementByHash } from './scrolling';

export const emailValidation = /.@[a-zA-Z0-9äöüÄÖÜß.-]+\.[a-zA-Z]{2,}/;
/** Matches URLs of the two map services, up to the query. */
export const mapsValidation =
  /^https?:\/\/(?:(?:www\.)?google\.[a-z.]+\/maps|maps\.google\.[a-z.]+|maps\.apple\.com)\/\?/i;

/** Files of the media server, which may have the same origin as the app. */
const mediaPath = /^\/[^/]+\/(?:image|video|raw)\/upload\//;
const scriptScheme = /^(?:javascript|vbscript|livescript|data):/i;

/** Decodes entities as a browser does for a URL in markup. */
function decodeEntities(text: string): string {
  if (!text.includes('&')) return text;
  return parseStored(text.replaceAll('<', '&lt;')).textContent;
}

/**
 * The URL for an `href`, or undefined if it would run a script or contains a document itself. Browsers ignore control
 * characters and white space in a scheme, so the check ignores them, too.
 */
export function sanitizeURL(address: string | null | undefined): string | undefined {
  const text = address?.trim();
  if (!text) return undefined;
  const bare = decodeEntities(text).replace(/[\s\p{C}]/gu, '');
  if (scriptScheme.test(bare)) return undefined;
  return text.replace(/["<>]/g, encodeURIComponent);
}

/** Names of event handlers have no hyphen, unlike those of settings, such as "on-card". */
export const isHandlerAttribute = (name: string) => /^on[a-z]+$/.test(name);

/** Sanitises a link in rendered content in place. */
export function sanitizeLinkElAttributes(link: Element) {
  for (const name of link.getAttributeNames()) {
    if (isHandlerAttribute(name)) link.removeAttribute(name);
    else if (name === 'href' || name === 'xlink:href') {
      const address = sanitizeURL(link.getAttribute(name));
      if (address) link.setAttribute(name, address);
      else link.removeAttribute(name);
    }
  }
  if (link.getAttribute('target') === '_blank') link.setAttribute('rel', 'noopener noreferrer');
}

export function getAbsoluteURL(address: string): string {
  try {
    return new URL(address, window.location.href).href;
  } catch {
    return address;
  }
}

/** Returns the app path if the URL is on the tenant's or the page's own host, otherwise the URL itself. */
export function tryMakingRelativeLink(address: string): string {
  for (const base of [we.authMgr?.getWebURL(), window.location.origin]) {
    const start = base?.replace(/\/+$/, '').toLowerCase();
    if (!start || !address.toLowerCase().startsWith(start)) continue;
    const rest = address.slice(start.length);
    if (/^(?:[/?#]|$)/.test(rest)) return rest.startsWith('/') ? rest : `/${rest}`;
  }
  return address;
}

function lowerCasePath(address: string): string {
  const end = address.search(/[?#]/);
  return end < 0 ? address.toLowerCase() : address.slice(0, end).toLowerCase() + address.slice(end);
}

/** Browsers also read "//host", "/\\host" and "https:host" as another host. */
function leadsToOtherHost(path: string): boolean {
  try {
    return new URL(path, window.location.origin).origin !== window.location.origin;
  } catch {
    return true;
  }
}

/** The app path of a link, or null if it leads out of this front end. */
export function parseInternalLink(
  element?: Element | null,
  href?: string | null,
  force?: boolean,
): string | null {
  const address = href || element?.getAttribute('href');
  if (!address) return null;
  let path = tryMakingRelativeLink(lowerCasePath(address));
  if (appSchemeRegex.test(path)) path = path.replace(appSchemeRegex, '').replace(/^\/?/, '/');
  if (path.startsWith('/openlink/')) path = path.slice('/openlink'.length);
  if (!path.startsWith('/') && !element?.classList.contains('internal-link')) return null;
  if (leadsToOtherHost(path)) return null;
  const isPrivilegedPath = /^\/(?:admin|control)/.test(path);
  if (force !== true && isPrivilegedPath !== !!we.authMgr?.isPrivilegedArea()) return null;
  return path.includes('/external/') || mediaPath.test(path) ? null : path;
}

export function splitAnchorLink(address: string): { link: string; hash: string } {
  const at = address.indexOf('#');
  return at < 0 ? { link: address, hash: '' } : { link: address.slice(0, at), hash: address.slice(at) };
}

/** Whether the URL is an anchor on the current page. */
export function isLocalAnchorLink(address: string, pagePath?: string): boolean {
  const { link, hash } = splitAnchorLink(address);
  if (!hash) return false;
  const { origin, pathname } = window.location;
  return (
    !link ||
    link === pagePath ||
    link === pathname ||
    link === origin + pathname ||
    (App.isMobile && !!pagePath && link.endsWith(pagePath))
  );
}

export const handleLocalAnchorLink = (address: string) =>
  scrollToElementByHash(splitAnchorLink(address).hash);

/** If the app is embedded, adds the embed mode to the URL, which must be absolute. */
export function getEmbedModeLink(address: string, mode: EmbedMode = environment.embedMode): string {
  if (!environment.embedMode) return address;
  const link = new URL(address.split('photo-view')[0]);
  link.searchParams.set('embedMode', mode);
  return link.href;
}

interface Shareable {
  entityType?: string;
  id?: string;
  channel?: { contentType?: string };
}

/** Only posts can be shared. */
export function getShareURL({ entityType, id, channel }: Shareable): string | undefined {
  if (entityType !== 'post') return undefined;
  const kind = channel?.contentType?.slice(0, -1);
  return `${we.authMgr?.getWebURL()}/openlink/content/news/${kind}/${id}`;
}
