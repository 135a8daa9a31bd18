/**
 * Checks the imports of `src/`: no static cycles, no static imports from a higher layer, `~/` across areas and
 * relative paths inside one, no test code in the app, and no file names that differ only by letter case. Lazy and type
 * imports are allowed from everywhere, since they are not evaluated with the importing module.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { posix, sep } from 'node:path';

const upToNavigation = ['foundation', 'ui', 'navigation'];
const upToNews = [...upToNavigation, 'content', 'news'];
const features = [...upToNews, 'signin', 'editor', 'chat', 'search', 'user'];

/** The other areas that each area may import statically. */
const layersBelow: Record<string, string[]> = {
  foundation: [],
  ui: ['foundation'],
  navigation: ['foundation', 'ui'],
  signin: upToNavigation,
  content: upToNavigation,
  news: [...upToNavigation, 'content'],
  editor: upToNews,
  chat: upToNews,
  search: upToNews,
  user: [...upToNews, 'search'],
  start: features,
  gallery: [...features, 'start'],
};

interface Import {
  specifier: string;
  /** Neither a lazy nor a type import. */
  isStatic: boolean;
}

const declaration = /^\s*(?:import|export)\s+(?:([\w*{][^'";=()]*?)\s*from\s*)?['"]([.~][^'"]*)['"]/gm;
const lazyImport = /\bimport\(\s*(?:\/\*.*?\*\/\s*)?['"]([.~][^'"]*)['"]/g;

// `import { type A }` counts as static: under `verbatimModuleSyntax` it still loads the module.
export const readImports = (source: string): Import[] => [
  ...[...source.matchAll(declaration)].map(([, names = '', specifier]) => ({
    specifier,
    isStatic: !/^type\b/.test(names),
  })),
  ...[...source.matchAll(lazyImport)].map(([, specifier]) => ({ specifier, isStatic: false })),
];

const isModule = (file: string) => /\.tsx?$/.test(file);
export const getArea = (file: string) => /^src\/([^/]+)\//.exec(file)?.[1];

/** Includes `src/testing/` and helper modules of tests, which have names like `testNews.ts`. */
export const isTestCode = (file: string) =>
  /\.test\.tsx?$|^src\/testing\/|\/test[A-Z]\w*\.tsx?$/.test(file) &&
  // `App` itself falls back to this configuration in a test environment.
  file !== 'src/foundation/app/testConfig.ts';

const toPath = (file: string, specifier: string) =>
  specifier.startsWith('~/') ? `src/${specifier.slice(2)}` : posix.join(posix.dirname(file), specifier);

/** Returns the module that an import of `file` loads, or undefined if it is none of `modules`. */
export const findModule = (file: string, specifier: string, modules: Set<string>) =>
  ['', '.ts', '.tsx', '/index.ts', '/index.tsx']
    .map(ending => posix.normalize(toPath(file, specifier) + ending))
    .find(candidate => modules.has(candidate));

function findImportFault(file: string, target: string, { specifier, isStatic }: Import): string | undefined {
  const [from, to] = [getArea(file), getArea(target)];
  if (!from || !to) return;
  if (from !== to && !specifier.startsWith('~/')) return 'imports across areas begin with ~/';
  if (from === to && specifier.startsWith('~/')) return 'imports inside an area are relative';
  if (isTestCode(file)) return;
  if (isTestCode(target)) return 'only tests may import test code';
  if (isStatic && from !== to && !layersBelow[from]?.includes(to))
    return `${from} may import ${to} only lazily or as types`;
}

function findCycles(graph: Map<string, string[]>): string[] {
  const done = new Set<string>();
  const faults: string[] = [];
  const visit = (file: string, path: string[]) => {
    const start = path.indexOf(file);
    if (start >= 0) faults.push(`Import cycle: ${[...path.slice(start), file].join('\n  → ')}`);
    if (start >= 0 || done.has(file)) return;
    for (const target of graph.get(file) ?? []) visit(target, [...path, file]);
    done.add(file);
  };
  for (const file of graph.keys()) visit(file, []);
  return faults;
}

/** An import of `./a` resolves to `a.ts` or `a/index.ts`, on macOS and Windows also to `A.tsx`. */
const toImportName = (file: string) => file.replace(/(\/index)?\.tsx?$/, '');

function findCaseClashes(paths: string[], getName: (path: string) => string): string[] {
  const seen = new Map<string, { name: string; path: string }>();
  const faults: string[] = [];
  for (const path of paths) {
    const name = getName(path);
    const other = seen.get(name.toLowerCase());
    if (!other) seen.set(name.toLowerCase(), { name, path });
    else if (other.name !== name) faults.push(`${other.path} and ${path} differ only by letter case`);
  }
  return faults;
}

/** Expects the paths of all files and folders, with forward slashes. Returns one message per fault. */
export function findImportFaults(paths: string[], read: (file: string) => string): string[] {
  const modules = new Set(paths.filter(path => path.startsWith('src/') && isModule(path)));
  const faults = [
    ...new Set([
      ...findCaseClashes(paths, path => path),
      ...findCaseClashes(paths.filter(isModule), toImportName),
    ]),
  ];
  const graph = new Map<string, string[]>();
  for (const file of modules) {
    const edges: string[] = [];
    for (const entry of readImports(read(file))) {
      const module = findModule(file, entry.specifier, modules);
      const fault = findImportFault(file, module ?? toPath(file, entry.specifier), entry);
      if (fault) faults.push(`${file} imports '${entry.specifier}': ${fault}`);
      if (module && entry.isStatic) edges.push(module);
    }
    graph.set(file, edges);
  }
  return [...faults, ...findCycles(graph)];
}

export const listPaths = (...folders: string[]) =>
  folders.flatMap(folder =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(
      path => `${folder}/${path.replaceAll(sep, '/')}`,
    ),
  );

/** Prints the faults, and returns true if there are none. */
export function checkImports(): boolean {
  const paths = listPaths('src', 'demo', 'e2e', 'bench', 'scripts', 'resources', 'public');
  const faults = findImportFaults(paths, file => readFileSync(file, 'utf8'));
  for (const fault of faults) console.error(fault);
  return !faults.length;
}

if (import.meta.filename === process.argv[1]) process.exit(checkImports() ? 0 : 1);
