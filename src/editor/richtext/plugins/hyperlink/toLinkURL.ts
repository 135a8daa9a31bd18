/** Completes a typed link. Returns undefined if it is not a valid URL, or one that would run a script. */
import { sanitizeURL } from '~/ui/util/ui/links';

export function toLinkURL(input: string): string | undefined {
  const text = sanitizeURL(input);
  if (!text) return undefined;
  if (/^([a-z][a-z\d+-]*:.|[/#])/i.test(text)) return text.replaceAll(' ', '%20');
  if (/^[^\s@/]+@[^\s@/][^\s@/.]*\.[^\s@/]+$/.test(text)) return `mailto:${text}`;
  return /^[^\s/]+\.[^\s/]/.test(text) ? `https://${text.replaceAll(' ', '%20')}` : undefined;
}
