/** Returns the link of a profile value: e-mail, phone, map or web page. */
import { App } from '~/foundation/app/App';
import type { ProfileField } from '~/foundation/server/records';
import { toLinkHref } from '~/foundation/state/links/linkTarget';
import { trimPhoneNumber } from '~/ui/util/text/strings';
import { isURL } from '~/ui/util/text/urls';
import { sanitizeURL } from '~/ui/util/ui/links';

/**
 * Chooses the link by the format of the field, not by the look of the value. Other formats, and a
 * "uri" value that is no web address, give undefined, so callers must be ready to show plain text.
 */
interface FieldLink {
  href: string;
  opensWindow: boolean;
  /** Opens in the system's browser. */
  useDefault?: boolean;
}

/**
 * Undefined for anything but a web address, which lets the callers below fall back with `??`.
 */
const toWebURL = (value: string) =>
  isURL(value) ? sanitizeURL(toLinkHref('link', value.trim())) : undefined;

export function getFieldLink(format: ProfileField['format'], value: string): FieldLink | undefined {
  const encoded = encodeURIComponent(value);
  switch (format) {
    case 'email':
      return { href: `mailto:${value}`, opensWindow: true };
    case 'phone':
      return { href: `tel:${trimPhoneNumber(value) ?? ''}`, opensWindow: false };
    case 'address':
      return { href: `https://maps.${App.isIOS ? 'apple' : 'google'}.com/?q=${encoded}`, opensWindow: true };
    case 'slack':
      // Accepts a full address or a bare name. The name is encoded, so the slash in "a/b" becomes
      // "%2F" and adds no path segment.
      return {
        href: toWebURL(value) ?? `https://slack.com/team/${encoded}`,
        opensWindow: true,
        useDefault: true,
      };
    case 'linkedin':
      return {
        href: toWebURL(value) ?? `https://www.linkedin.com/in/${encoded}`,
        opensWindow: true,
        useDefault: true,
      };
    case 'uri': {
      // Unlike the two cases above, there is no service to build an address from, so no link
      // results.
      const href = toWebURL(value);
      return href ? { href, opensWindow: true, useDefault: App.isNative && App.isAndroid } : undefined;
    }
    default:
      return undefined;
  }
}
