/**
 * `npm run check`: runs the static checks, and the unit tests that import uncommitted changes.
 * `npm run check -- <revision>` also includes what has been committed since that revision.
 */
import { exitWithSummary, staticChecks, step, vitest } from './steps';

const since = process.argv.slice(2, 3);

await staticChecks();
await step('Unit tests of what changed', () =>
  vitest('vitest.config.ts', '--passWithNoTests', '--changed', ...since),
);
exitWithSummary();
