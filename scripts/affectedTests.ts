/** Finds the unit tests to run after a change. */
import { findModule, getArea, readImports } from './checkImports';

const isTest = (file: string) => /\.test\.tsx?$/.test(file);

/**
 * Returns the tests of the same area, and those that import a changed file. Lazy imports of the app do not count: almost
 * every module is behind one of them.
 */
export function findAffectedTests(
  changed: string[],
  paths: string[],
  read: (file: string) => string,
): string[] {
  const modules = new Set(paths.filter(path => /\.tsx?$/.test(path)));
  const importers = new Map<string, string[]>();
  for (const file of modules) {
    for (const { specifier, isStatic } of readImports(read(file))) {
      const module = findModule(file, specifier, modules);
      if (module && (isStatic || isTest(file)))
        importers.set(module, [...(importers.get(module) ?? []), file]);
    }
  }
  const areas = new Set(changed.map(getArea));
  const affected = new Set([
    ...changed,
    ...[...modules].filter(file => isTest(file) && getArea(file) && areas.has(getArea(file))),
  ]);
  for (const file of affected) for (const importer of importers.get(file) ?? []) affected.add(importer);
  return [...affected].filter(file => modules.has(file) && isTest(file));
}
