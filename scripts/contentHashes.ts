/** Hashes of the files that keep their names from release to release: the app asks for them with `?hash=`. */
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { staticDir } from './staticDir';

function hashOf(...files: string[]): string {
  const hash = createHash('sha256');
  for (const file of files) hash.update(readFileSync(file));
  return hash.digest('hex').slice(0, 10);
}

/** The other formats are made from the same drawings. */
export const iconFontHash = () => hashOf('public/js/trovane-icons.woff2');

/** By locale, over its two bundles. Needs the texts built. */
export function textHashes(): Record<string, string> {
  const folders = ['src/js/resources', 'src/js/shared/resources'].map(folder => join(staticDir(), folder));
  return Object.fromEntries(
    readdirSync(folders[0]).map(file => [
      file.split('.')[1],
      hashOf(...folders.map(folder => join(folder, file))),
    ]),
  );
}
