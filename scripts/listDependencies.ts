/** Writes `src/dependencies.json`: the third-party software in the built app, with its licence texts. */
import { existsSync } from 'node:fs';
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { RsbuildPlugin, Rspack } from '@rsbuild/core';
import type { Dependency } from '../src/foundation/server/records';

/**
 * The plugin turns the compilation's modules into package folders, reads a name and a licence text
 * for each, adds the `copied` entries and emits one sorted JSON asset. The icon licence is used
 * twice: as an entry of its own and as the source of the MIT text for packages without a licence
 * file. The relative paths only resolve if the build runs in the repository's root folder.
 */
const ICONS_LICENCE = 'public/icons/LICENSE';

/** Third-party files that are copied or converted, not bundled. */
const copied: [name: string, licence: string][] = [
  ['Phosphor Icons', ICONS_LICENCE],
  ['pdfjs-dist/cmaps', 'node_modules/pdfjs-dist/cmaps/LICENSE'],
  ['pdfjs-dist/iccs', 'node_modules/pdfjs-dist/iccs/LICENSE'],
  ['pdfjs-dist/standard_fonts (Foxit)', 'node_modules/pdfjs-dist/standard_fonts/LICENSE_FOXIT'],
  ['pdfjs-dist/standard_fonts (Liberation)', 'node_modules/pdfjs-dist/standard_fonts/LICENSE_LIBERATION'],
  ['pdfjs-dist/wasm (JBIG2)', 'node_modules/pdfjs-dist/wasm/LICENSE_JBIG2'],
  ['pdfjs-dist/wasm (OpenJPEG)', 'node_modules/pdfjs-dist/wasm/LICENSE_OPENJPEG'],
  ['pdfjs-dist/wasm (qcms)', 'node_modules/pdfjs-dist/wasm/LICENSE_QCMS'],
];

/**
 * Returns the folder of the package that a module belongs to. Copies of a package inside another one may have no
 * `package.json`; their modules count as the outer package.
 */
function packageOf(path: string): string | undefined {
  const folders = path.matchAll(/[\\/]node_modules[\\/](?:@[^\\/]+[\\/])?[^\\/]+/g);
  return [...folders]
    .map(({ index, 0: name }) => path.slice(0, index) + name)
    .findLast(folder => existsSync(join(folder, 'package.json')));
}

/** Some packages only name the MIT licence. Its text is then completed with the package's author. */
async function readLicence(folder: string): Promise<string> {
  const files = await readdir(folder);
  const file = files.find(candidate => /^(licen[cs]e|copying)/i.test(candidate));
  if (file) return (await readFile(join(folder, file), 'utf8')).trim();
  const { name, license, author } = JSON.parse(await readFile(join(folder, 'package.json'), 'utf8'));
  // Only the MIT text can be completed from here, so another licence without a file rejects the
  // hook instead of being listed without its text.
  if (license !== 'MIT') throw new Error(`"${name}" has no licence file.`);
  const text = await readFile(ICONS_LICENCE, 'utf8');
  // `author` may be an object or a plain string; a string has no `name`, so it is used as it
  // stands.
  const holder = author?.name ?? author ?? `the authors of ${name}`;
  return `MIT License\n\nCopyright (c) ${holder}\n\n${text.slice(text.indexOf('Permission')).trim()}`;
}

function listPackages({ chunks, chunkGraph }: Rspack.Compilation): string[] {
  const folders = new Set<string>();
  // A concatenated module holds its parts in `modules`. Without looking into them, packages merged
  // into another module would be missing from the list.
  for (const chunk of chunks)
    for (const module of chunkGraph.getChunkModules(chunk))
      for (const part of 'modules' in module ? (module.modules as Rspack.Module[]) : [module]) {
        const folder = packageOf(part.nameForCondition() ?? '');
        if (folder) folders.add(folder);
      }
  return [...folders];
}

export const listDependencies = (): RsbuildPlugin => ({
  name: 'list-dependencies',
  setup(api) {
    api.processAssets({ stage: 'report' }, async ({ compilation, sources }) => {
      const bundled = listPackages(compilation).map(async folder => {
        const { name } = JSON.parse(await readFile(join(folder, 'package.json'), 'utf8'));
        return { name, licenseText: await readLicence(folder) };
      });
      const others = copied.map(async ([name, licence]) => ({
        name,
        licenseText: (await readFile(licence, 'utf8')).trim(),
      }));
      // Several copies of a package share a name and become one entry, the last one winning.
      const byName = new Map<string, Dependency>(
        (await Promise.all([...bundled, ...others])).map(entry => [entry.name, entry]),
      );
      const list = [...byName.values()].sort((a, b) => a.name.localeCompare(b.name));
      compilation.emitAsset('src/dependencies.json', new sources.RawSource(JSON.stringify(list)));
    });
  },
});
