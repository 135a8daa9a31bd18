/** The packages that the built app contains, each with the text of its licence. */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Dependency } from '../src/foundation/server/records';

interface LockFile {
  packages: Record<string, { dev?: boolean; license?: string }>;
}

async function licenceText(folder: string, name = ''): Promise<string> {
  const files = await readdir(folder).catch(() => [] as string[]);
  const file = files.find(candidate => /^(licen[cs]e|copying)/i.test(candidate));
  return file ? (await readFile(join(folder, file), 'utf8')).trim() : name;
}

export async function listDependencies(): Promise<Dependency[]> {
  const lock = JSON.parse(await readFile('package-lock.json', 'utf8')) as LockFile;
  const shipped = Object.entries(lock.packages).filter(([path, entry]) => path && !entry.dev);
  const listed = await Promise.all(
    shipped.map(async ([path, entry]) => ({
      name: path.slice(path.lastIndexOf('node_modules/') + 'node_modules/'.length),
      licenseText: await licenceText(path, entry.license),
    })),
  );
  const byName = new Map(listed.map(entry => [entry.name, entry]));
  return [...byName.values()].sort((a, b) => a.name.localeCompare(b.name));
}
