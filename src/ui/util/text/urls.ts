/** Finds URLs in plain text, and reads file types from URLs. */
import { getMarkup, type Markup } from '~/foundation/app/markup';
import {
  appSchemeRegex,
  protocolPrefixRegex,
  protocolRegex,
  urlDetectionRegex,
} from '~/foundation/state/links/urlPatterns';
import { parseInert } from '../inertHtml';
import { parseInternalLink } from '../ui/links';

export function getUrlFileParts(address: unknown = '', part?: 'name' | 'extension'): string {
  if (typeof address !== 'string') return '';
  const name = (address.split('/').pop() || address).split('?')[0] || address;
  if (part === 'name') return name;
  if (part === 'extension') return name.split('.').pop() || we.i18n.get('rendering.attachment');
  return address;
}

/** Whether the whole text is a single URL. */
export const isURL = (text?: string | null) => !!text && text.match(urlDetectionRegex)?.[0] === text.trim();
export const hasProtocol = (text: string) => protocolRegex.test(text);
export const stripProtocol = (text: string) => text.replace(protocolPrefixRegex, '');

const urlStart = /^(?:[a-z]+:\/\/|www\d*\.|ftp\.)/i;

/** Returns the link for a URL found in text, followed by the characters that do not belong to it. */
function renderLink(match: string): string {
  const [, blank, found] = /^(\s?)(.*)$/s.exec(match) as RegExpExecArray;
  // The text is encoded, so an encoded space, bracket or quotation mark ends the URL.
  const [entities = ''] = /(?:&(?:[a-z\d]{1,2}|nbsp|quot|apos|#39);)+.*$/is.exec(found) ?? [];
  let address = entities ? found.slice(0, -entities.length) : found;
  const isSentenceEnd = address.endsWith('.') || (address.endsWith(')') && !address.includes('('));
  const ending = isSentenceEnd ? address.slice(-1) : '';
  if (ending) address = address.slice(0, -1);

  const isAppLink = appSchemeRegex.test(address);
  const path = parseInternalLink(null, address);
  let prefix = '';
  if (!urlStart.test(address) && !isAppLink) prefix = 'mailto:';
  else if (!/^(?:https?|ftp)/i.test(address)) prefix = 'http://';
  const kind = isAppLink ? (path && path !== address ? ' internal-link' : '') : ' link-external';
  const href = path ?? prefix + address;
  return `${blank}<a class="clickable${kind}" href="${href}" target="_blank" rel="noopener noreferrer">${address}</a>${ending}${entities}`;
}

/** Turns the web and e-mail addresses of an encoded text into links. Sanitise the result. */
export const parseURLs = (text: string) => text?.replace(urlDetectionRegex, renderLink);

/** Makes the URL absolute, on the tenant's own host. */
export function prependDomain(address: string): string {
  const webURL = we.authMgr.getWebURL();
  return (address.startsWith('/') ? webURL + address : address).replace(appSchemeRegex, `${webURL}/`);
}

/** Wraps tables, so that wide ones scroll separately. */
export function wrapTables(content: Element) {
  for (const table of content.querySelectorAll('table:not(table table)')) {
    const wrapper = content.ownerDocument.createElement('div');
    wrapper.className = 'table-wrap';
    table.replaceWith(wrapper);
    wrapper.append(table);
  }
}

export function renderTableWrapper(html: Markup): Markup {
  if (!/<table/i.test(html)) return html;
  const content = parseInert(html);
  wrapTables(content);
  return getMarkup(content);
}
