/**
 * `npm run check`: runs the static checks, and the unit tests that uncommitted changes affect.
 * `npm run check -- <revision>` also includes what has been committed since that revision.
 */
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { findAffectedTests } from './affectedTests';
import { listPaths } from './checkImports';
import { exitWithSummary, staticChecks, step, vitest } from './steps';

const since = process.argv[2] ?? 'HEAD';

const listFiles = (...args: string[]) =>
  execFileSync('git', args, { encoding: 'utf8' }).split('\n').filter(Boolean);

await staticChecks();
await step('Unit tests of what changed', () => {
  const changed = [
    ...listFiles('diff', '--name-only', since),
    ...listFiles('ls-files', '--others', '--exclude-standard'),
  ];
  const tests = findAffectedTests(changed, listPaths('src', 'demo', 'scripts'), file =>
    readFileSync(file, 'utf8'),
  );
  return tests.length ? vitest('vitest.config.ts', ...tests) : undefined;
});
exitWithSummary();
