/**
 * Puts hashes into the names of files that the bundler does not name: the texts and the icon font. Only builds have
 * them. In development the names stay, because the texts are built again while the app is open.
 */
import { createHash } from 'node:crypto';
import { cpSync, readdirSync, readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { staticDir } from './staticDir';

const textFile = /ixa\.(\w+)\.(?:(\w+)\.)?json$/;
const fontFile = /^trovane-icons(\.\w+)?\.woff2$/;

function hashOf(files: string[]): string {
  const hash = createHash('sha256');
  for (const file of files) hash.update(readFileSync(file));
  return hash.digest('hex').slice(0, 10);
}

/** All files of a locale have the same hash, and so have all formats of the font. */
export function addContentHashes() {
  const root = staticDir();
  const texts = readdirSync(root, { recursive: true, encoding: 'utf8' }).filter(file => textFile.test(file));
  for (const locale of new Set(texts.map(file => textFile.exec(file)?.[1]))) {
    const files = texts.filter(file => textFile.exec(file)?.[1] === locale).map(file => join(root, file));
    const hash = hashOf(files.sort());
    for (const file of files) renameSync(file, file.replace(/json$/, `${hash}.json`));
  }
  const fonts = readdirSync('public/js').filter(file => file.startsWith('trovane-icons.'));
  const hash = hashOf(fonts.map(file => join('public/js', file)));
  for (const file of fonts) cpSync(join('public/js', file), join(root, 'js', file.replace('.', `.${hash}.`)));
}

/** The hash of each locale that has texts, empty in development. */
export const textHashes = (): Record<string, string> =>
  Object.fromEntries(
    readdirSync(join(staticDir(), 'src/js/resources')).map(file => {
      const [, locale, hash = ''] = textFile.exec(file) ?? [];
      return [locale, hash];
    }),
  );

/** The URL of the icon font, without its ending. */
export function iconFontURL(): string {
  const files = readdirSync(staticDir()).includes('js') ? readdirSync(join(staticDir(), 'js')) : [];
  const hash = files.map(file => fontFile.exec(file)?.[1]).find(Boolean) ?? '';
  return `/js/trovane-icons${hash}`;
}
