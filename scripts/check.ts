/**
 * `npm run check`: the static checks, and the unit tests that import something uncommitted.
 * `npm run check -- <revision>` takes what has changed since that revision.
 */
import { exitWithSummary, staticChecks, step, vitest } from './steps';

const since = process.argv.slice(2, 3);

await staticChecks();
await step('Unit tests of what changed', () =>
  vitest('vitest.config.ts', '--passWithNoTests', '--changed', ...since),
);
exitWithSummary();
