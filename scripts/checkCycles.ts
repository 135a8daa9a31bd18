/**
 * Static import cycles fail the lint: modules in one are evaluated in an order that nobody chose. Lazy imports and
 * types do not count, because they are resolved when called or not at all.
 */
import { existsSync, readFileSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/**
 * Finds cycles by reading the imports of each module with a regular expression, resolving them to
 * files and walking the resulting graph depth first. Only specifiers that begin with a dot are
 * followed. Run as a script, it prints each cycle found and exits with 1 if there is one.
 */
const staticImport = /^\s*(?:import|export)\s+(?!type\b)(?:([\w*{][^'"]*?)\s*from\s*)?['"](\.[^'"]+)['"]/gm;
/**
 * `{ type A, type B }` is skipped, whereas `{ type A, b }` counts. Empty names are accepted
 * because of trailing commas, so the last condition is needed to keep `{}` from passing as types.
 */
const isOnlyTypes = (names: string | undefined) =>
  !!names?.startsWith('{') &&
  names
    .replace(/[{}]/g, '')
    .split(',')
    .every(name => /^\s*(type\s|$)/.test(name)) &&
  names.includes('type ');

/**
 * Undefined for anything but an existing TypeScript file, such as a style sheet.
 */
function resolve(from: string, target: string): string | undefined {
  const path = join(dirname(from), target);
  const candidates = [path, `${path}.ts`, `${path}.tsx`, join(path, 'index.ts'), join(path, 'index.tsx')];
  return candidates.find(candidate => /\.tsx?$/.test(candidate) && existsSync(candidate));
}

export async function findCycles(folder = 'src'): Promise<string[][]> {
  const files = (await readdir(folder, { recursive: true }))
    .filter(file => /\.tsx?$/.test(file))
    .map(file => join(folder, file));
  const imports = new Map(
    files.map(file => {
      const source = readFileSync(file, 'utf8');
      const targets = [...source.matchAll(staticImport)]
        .filter(([, names]) => !isOnlyTypes(names))
        .map(([, , target]) => resolve(file, target));
      return [file, targets.filter(target => target !== undefined)];
    }),
  );
  const done = new Set<string>();
  const cycles: string[][] = [];
  const visit = (file: string, path: string[]) => {
    // `path` leads from the starting file to this one. If it is a, b, c and the file is b, the
    // cycle is b, c, b.
    const start = path.indexOf(file);
    if (start >= 0) cycles.push([...path.slice(start), file]);
    if (start >= 0 || done.has(file)) return;
    for (const target of imports.get(file) ?? []) visit(target, [...path, file]);
    done.add(file);
  };
  for (const file of files) visit(file, []);
  return cycles;
}

if (process.argv[1]?.endsWith('checkCycles.ts')) {
  const cycles = await findCycles();
  for (const cycle of cycles) console.error(`Import cycle: ${cycle.join('\n  → ')}`);
  process.exit(cycles.length ? 1 : 0);
}
