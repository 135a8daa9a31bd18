/** The kinds of link targets that editors can choose for buttons and tiles, and their URLs. */
export type LinkTargetType = 'link' | 'email' | 'phone';

const prefixes = { email: 'mailto:', phone: 'tel:' } as const;

export function getLinkTargetType(href: string): LinkTargetType {
  if (href.startsWith(prefixes.email)) return 'email';
  return href.startsWith(prefixes.phone) ? 'phone' : 'link';
}

export function splitLinkTarget(href: string): { targetType: LinkTargetType; targetUrl: string } {
  const targetType = getLinkTargetType(href);
  return { targetType, targetUrl: targetType === 'link' ? href : href.slice(prefixes[targetType].length) };
}

/** The URL for an editor's input. It is not sanitised; do that before showing it. */
export function toLinkHref(type: LinkTargetType, input: string): string {
  // Phone keyboards begin with a capital letter.
  const value = input.replace(/^(?:mailto|tel):/i, scheme => scheme.toLowerCase());
  const { parseInternalLink, getAbsoluteURL } = we.util.ui;
  const path = parseInternalLink(null, value, true);
  if (path) return getAbsoluteURL(we.authMgr.getWebURL() + path);
  const hasScheme = value.includes('://') || getLinkTargetType(value) !== 'link';
  if (type === 'link') return hasScheme ? value : `https://${value}`;
  return value.includes(prefixes[type]) ? value : prefixes[type] + value;
}
