/** Returns the URL of a typed link target and detects its type. */
import { getLinkTargetType, toLinkHref } from '~/foundation/state/links/linkTarget';

const EMAIL_ADDRESS = /^[^\s@:/]+@[^\s@:/]+$/;
const PHONE_NUMBER = /^[+(\d][\d ()/-]*\d$/;

export function toFullLink(text = ''): string | undefined {
  const target = text.trim();
  if (!target) return undefined;
  // An anchor on the same page.
  if (target.startsWith('#')) return target;
  if (EMAIL_ADDRESS.test(target)) return toLinkHref('email', target);
  return toLinkHref(PHONE_NUMBER.test(target) ? 'phone' : getLinkTargetType(target), target);
}
