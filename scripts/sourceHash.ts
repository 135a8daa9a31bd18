/** Hashes all input files of the build, so that an unchanged app is not built again. */
import { createHash } from 'node:crypto';
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';

const inputs = ['src', 'public', 'resources', 'scripts', 'rsbuild.config.ts', 'package-lock.json'];

async function filesOf(path: string): Promise<string[]> {
  const entries = await readdir(path, { withFileTypes: true }).catch(() => null);
  if (!entries) return [path];
  const nested = await Promise.all(
    entries.map(entry => (entry.isDirectory() ? filesOf(join(path, entry.name)) : [join(path, entry.name)])),
  );
  return nested.flat();
}

export async function sourceHash(): Promise<string> {
  const hash = createHash('sha256');
  const files = (await Promise.all(inputs.map(filesOf))).flat().sort();
  // Temporary files of a code editor may have been deleted in the meantime.
  for (const file of files) hash.update(file).update(await readFile(file).catch(() => ''));
  return hash.digest('hex');
}
