/**
 * `npm test`: runs the static checks, the unit tests, then the browser tests with a built app and the demo backend.
 * `npm test -- <path>…` only runs the test files whose path contains one of the arguments.
 */
import { readdirSync } from 'node:fs';
import { ensureChromium } from './chromium';
import { exitWithSummary, staticChecks, step, vitest } from './steps';

const toSlashes = (path: string) => path.replaceAll('\\', '/').replace(/^\.\//, '');
const filters = process.argv.slice(2).map(toSlashes);

const isWanted = (folders: string[], ending: RegExp) =>
  !filters.length ||
  folders
    .flatMap(folder => readdirSync(folder, { recursive: true }).map(file => toSlashes(`${folder}/${file}`)))
    .some(file => ending.test(file) && filters.some(part => file.toLowerCase().includes(part.toLowerCase())));

const wantsUnitTests = isWanted(['src', 'demo', 'scripts'], /\.test\.tsx?$/);
const wantsBrowserTests = isWanted(['e2e'], /\.e2e\.ts$/);
if (!wantsUnitTests && !wantsBrowserTests) {
  console.error(`No test file matches ${filters.join(', ')}.`);
  process.exit(1);
}

if (!filters.length) await staticChecks();
if (wantsUnitTests) await step('Unit tests', () => vitest('vitest.config.ts', ...filters));
if (wantsBrowserTests) {
  const build = await step('Build', async () => void (await import('./buildForTests')));
  if (build.ok) {
    process.env.CHROMIUM_PATH = ensureChromium();
    await step('Browser tests', () => vitest('e2e/vitest.config.ts', ...filters));
  }
}
exitWithSummary();
