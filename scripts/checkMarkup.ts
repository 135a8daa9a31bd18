/**
 * Checks that strings become elements only through the functions that accept `Markup`, and that only the files that
 * clean or encode text declare a string to be `Markup`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { sep } from 'node:path';
import { isTestCode } from './checkImports';

/**
 * Searches the source text with regular expressions, one rule per way around the markup functions,
 * and reports each match with its line and some advice. A rule does not apply to the files that
 * its `allowed` matches, and test code is left out altogether. The patterns need the `g` flag for
 * `matchAll`; `allowed` must not have it, since `test` would then continue from its last position.
 */
const rules: { pattern: RegExp; allowed: RegExp; advice: string }[] = [
  {
    pattern:
      /\.(?:inner|outer)HTML\s*(?:[+|?&]*=)(?!=)|['"`](?:inner|outer)HTML['"`]|\bObject\.assign\([^;]*[{,]\s*(?:inner|outer)HTML\b|\b(?:insertAdjacentHTML|dangerouslySetInnerHTML|createContextualFragment|parseFromString|setHTMLUnsafe|parseHTMLUnsafe|srcdoc|srcDoc)\b|ocument\??\.write/g,
    allowed: /^src\/foundation\/app\/markup\.ts$/,
    advice: 'use setMarkup, withMarkup or createTextEl',
  },
  {
    pattern: /\bas (?:unknown as |string as )?(?:Markup|Written)\b|<(?:Markup|Written)>(?=[\w('"`])/g,
    allowed:
      /^src\/(?:foundation\/app\/(?:domUtil|markup)|foundation\/state\/i18n\/texts|ui\/util\/(?:inertHtml|ui\/html)|ui\/written\/writtenContent)\.ts$/,
    advice: 'use sanitize, escapeText or the markup tag',
  },
  {
    pattern: /\b(?:parse|write)Stored\(/g,
    allowed: /^src\/(?:editor|content)\/|^src\/ui\/util\/(?:inertHtml|text\/plainText|ui\/links)\.ts$/,
    advice: 'sanitise the markup and use parseInert',
  },
];

const withoutComments = (source: string) =>
  source.replace(/\/\*[\s\S]*?\*\/|(^|\s)\/\/.*$/gm, found => found.replace(/[^\n]/g, ' '));

/** Returns one message per fault. */
export function findMarkupFaults(file: string, source: string): string[] {
  const code = withoutComments(source);
  return rules
    .filter(({ allowed }) => !allowed.test(file))
    .flatMap(({ pattern, advice }) =>
      [...code.matchAll(pattern)].map(match => {
        const line = code.slice(0, match.index).split('\n').length;
        return `${file}:${line} contains '${match[0]}': ${advice}`;
      }),
    );
}

/** Prints the faults, and returns true if there are none. */
export function checkMarkup(): boolean {
  // Forward slashes on every system, because the patterns for paths expect them.
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .map(path => `src/${path.replaceAll(sep, '/')}`)
    .filter(file => /\.tsx?$/.test(file) && !isTestCode(file));
  const faults = files.flatMap(file => findMarkupFaults(file, readFileSync(file, 'utf8')));
  for (const fault of faults) console.error(fault);
  return !faults.length;
}

if (import.meta.filename === process.argv[1]) process.exit(checkMarkup() ? 0 : 1);
