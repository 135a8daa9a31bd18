/** Hashes of files whose names have none. The app adds them to the URLs as `?hash=`. */
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { staticDir } from './staticDir';

function hashOf(...files: string[]): string {
  const hash = createHash('sha256');
  for (const file of files) hash.update(readFileSync(file));
  return hash.digest('hex').slice(0, 10);
}

/** One format is enough, as all are built from the same icons. */
export const iconFontHash = () => hashOf('public/js/trovane-icons.woff2');

/** One hash per locale, for both of its bundles. The texts must have been built. */
export function textHashes(): Record<string, string> {
  const folders = ['src/js/resources', 'src/js/shared/resources'].map(folder => join(staticDir(), folder));
  return Object.fromEntries(
    readdirSync(folders[0]).map(file => [
      file.split('.')[1],
      hashOf(...folders.map(folder => join(folder, file))),
    ]),
  );
}
