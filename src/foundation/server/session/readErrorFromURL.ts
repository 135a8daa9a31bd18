/** Single sign-on reports a failure as a query parameter of the URL that it returns to. */
import type { GrowlMessage } from '../../app/growlStore';
import type { ErrorRecord } from '../records';

/**
 * Anybody can craft such a URL, so all markup is removed from the error's texts, and its type must be a single word,
 * which no key of another text is. Returns undefined if it cannot be read.
 */
export async function readErrorFromURL(parameter: string): Promise<GrowlMessage | undefined> {
  const { toPlainText } = await import('~/ui/util/text/plainText');
  const error = readError(parameter) as Partial<ErrorRecord> | null | undefined;
  if (typeof error?.type !== 'string' || !/^\w+$/.test(error.type)) return undefined;
  return cleanTexts(error, toPlainText) as Partial<ErrorRecord>;
}

/** Parsing the query has already decoded the value once; some senders encode it twice. */
function readError(text: string): unknown {
  for (const decode of [(value: string) => value, decodeURIComponent]) {
    try {
      return JSON.parse(decode(text));
    } catch {
      // Try the next decoding.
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
