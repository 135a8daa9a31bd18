/** Single sign-on reports a failure as a parameter of the URL it leads back to. */
import type { GrowlMessage } from '../../app/growlStore';

/** Anybody can make such a URL, so the error's texts lose all markup. Nothing when it cannot be read. */
export async function readErrorFromURL(parameter: string): Promise<GrowlMessage | undefined> {
  const { sanitize } = await import('~/ui/util/ui/html');
  return cleanTexts(readError(parameter), text => sanitize(text, 'flat')) as GrowlMessage | undefined;
}

/** Reading the query has decoded the value once already; some senders encode it twice. */
function readError(text: string): unknown {
  for (const decode of [(value: string) => value, decodeURIComponent]) {
    try {
      return JSON.parse(decode(text));
    } catch {
      // Not in this form.
    }
  }
  return undefined;
}

function cleanTexts(value: unknown, clean: (text: string) => string): unknown {
  if (typeof value === 'string') return clean(value);
  if (Array.isArray(value)) return value.map(entry => cleanTexts(entry, clean));
  if (typeof value !== 'object' || !value) return value;
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, cleanTexts(entry, clean)]));
}
