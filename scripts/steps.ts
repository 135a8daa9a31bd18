/** The steps of `npm test` and `npm run check`, and the summary. */
import { spawnSync } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import { checkTexts } from './buildTexts';
import { checkImports } from './checkImports';
import { checkMarkup } from './checkMarkup';

/**
 * Each call of `step` appends one outcome to the shared `results`, and `exitWithSummary` reads
 * them all, so it has to come last. A failing step does not stop the run: exceptions become a
 * failed outcome, and callers that depend on a step check the outcome it returns. Package commands
 * run synchronously in a child process and write straight to the terminal; for Vitest, the counts
 * come from an additional JSON report.
 */
interface Outcome {
  ok: boolean;
  passed?: number;
  failed?: number;
  /** Tests that only passed when retried. */
  flaky?: string[];
}

interface VitestReport {
  numPassedTests: number;
  numFailedTests: number;
  testResults: {
    name: string;
    assertionResults: { fullName: string; status: string; failureMessages?: string[] }[];
  }[];
}

/**
 * In the order in which the steps ended, which is also the order of the summary.
 */
const results: (Outcome & { name: string; seconds: number })[] = [];

/** Runs a step and records its outcome. Without a returned outcome, it fails only if `work` throws. */
export async function step(name: string, work: () => Outcome | undefined | Promise<Outcome | undefined>) {
  console.log(`\n— ${name}`);
  const begin = Date.now();
  let outcome: Outcome;
  try {
    // `await` accepts both plain and asynchronous outcomes. Only a missing outcome counts as
    // success; a returned `ok: false` is kept.
    outcome = (await work()) ?? { ok: true };
  } catch (error) {
    console.error(error);
    outcome = { ok: false };
  }
  results.push({ ...outcome, name, seconds: Math.round((Date.now() - begin) / 1000) });
  return outcome;
}

/** Runs a package's command with Node.js, because those in `node_modules/.bin` need a shell on Windows. */
function runPackage(name: string, command: string, ...args: string[]): Outcome {
  const folder = join('node_modules', name);
  // `bin` has to be an object with the command as a key; the short form with a single string would
  // not work here.
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const { status } = spawnSync(process.execPath, [join(folder, bin[command]), ...args], { stdio: 'inherit' });
  // A process that was ended by a signal or could not start has the status null, which also counts
  // as failed.
  return { ok: status === 0 };
}

export function vitest(config: string, ...args: string[]): Outcome {
  mkdirSync('.cache', { recursive: true });
  // The process ID keeps runs at the same time from overwriting each other's report.
  const output = `.cache/report-${process.pid}.json`;
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${output}`];
  const { ok } = runPackage('vitest', 'vitest', 'run', '--config', config, ...reporters, ...args);
  // If Vitest stops before it has written the report, this throws, and `step` records a failure
  // without test counts.
  const report = JSON.parse(readFileSync(output, 'utf8')) as VitestReport;
  rmSync(output);
  // A passed test that still has failure messages failed in an earlier try.
  const flaky = report.testResults.flatMap(({ name, assertionResults }) =>
    assertionResults
      .filter(({ status, failureMessages }) => status === 'passed' && failureMessages?.length)
      .map(({ fullName }) => `${relative('.', name)}: ${fullName}`),
  );
  return { ok, passed: report.numPassedTests, failed: report.numFailedTests, flaky };
}

export async function staticChecks() {
  await step('Lint', () => runPackage('@biomejs/biome', 'biome', 'check', '--error-on-warnings'));
  await step('Imports', () => ({ ok: checkImports() }));
  await step('Markup', () => ({ ok: checkMarkup() }));
  // `void` drops the result, so this step fails only if `checkTexts` throws.
  await step('Texts', async () => void (await checkTexts()));
  await step('Types', () => runPackage('typescript', 'tsc'));
}

export function exitWithSummary(): never {
  console.log('\nSummary');
  for (const { name, ok, seconds } of results) console.log(`  ${ok ? '✓' : '✗'} ${name} (${seconds} s)`);
  const flaky = results.flatMap(result => result.flaky ?? []);
  if (flaky.length) console.log(`\nPassed only when retried:\n  ${flaky.join('\n  ')}`);
  const sum = (key: 'passed' | 'failed') => results.reduce((total, result) => total + (result[key] ?? 0), 0);
  // A failed step without failed tests counts as one failure. If linting fails and the unit tests
  // have two failed tests, the sum is 2 + 1 = 3.
  const brokenSteps = results.filter(result => !result.ok && !result.failed).length;
  console.log(`\n${sum('passed')} passed, ${sum('failed') + brokenSteps} failed`);
  process.exit(results.every(result => result.ok) ? 0 : 1);
}
