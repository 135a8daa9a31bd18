/** Small string functions. */

/** Removes all white space, also within the text; only for checking whether there is any text. */
export const trim = (text?: string | null) => text?.replace(/\s+/g, '') ?? '';

export const trimPhoneNumber = (text?: string | null): string | null =>
  text ? text.replace(/[^a-z\d+#*]/gi, '').toLowerCase() : null;

const umlauts: Record<string, string> = { ä: 'ae', ü: 'ue', ö: 'oe', ß: 'ss' };
const notInSlug =
  / ag$| e\.v\.| gbr| gmbh| ggmbh| ohg| & co\. kgaa| & co\. kg| (?:corp|inc|ltd|co)\.?$|[^a-z0-9-]/g;

/** Converts a company's name to a part of a URL. */
export const createSlug = (text: string) =>
  text
    .toLowerCase()
    .replace(/[äüöß]/g, letter => umlauts[letter])
    .replace(notInSlug, '');

/** The sequences of characters that the longer text has and the shorter one lacks. */
export function getStrDiff(first: string, second: string): string[] {
  const [longer, shorter] = first.length > second.length ? [first, second] : [second, first];
  const runs: string[] = [];
  let run = '';
  let at = 0;
  for (const character of longer.split('')) {
    if (character !== shorter[at]) {
      run += character;
      continue;
    }
    if (run) runs.push(run);
    run = '';
    at += 1;
  }
  if (run) runs.push(run);
  const rest = shorter.slice(at);
  return rest.length >= 2 ? [...runs, rest] : runs;
}

export const regExpEscape = (text?: string | null) =>
  text?.replace(/[-[\]{}()*+!<=:?./\\^$|#,\s]/g, '\\$&') ?? '';
