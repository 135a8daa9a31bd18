/** `npm test`: lint, types, unit tests, then the browser tests against the built app and the demo backend. */
import { spawnSync } from 'node:child_process';
import { mkdirSync, readFileSync } from 'node:fs';
import { findCycles } from './checkCycles';
import { ensureChromium } from './chromium';

interface VitestReport {
  numPassedTests: number;
  numFailedTests: number;
  numPendingTests: number;
  success: boolean;
}

const bin = (name: string) => `node_modules/.bin/${name}`;
const results: { name: string; ok: boolean; passed: number; failed: number; seconds: number }[] = [];

async function step(name: string, work: () => Promise<Partial<VitestReport> & { success: boolean }>) {
  console.log(`\n— ${name}`);
  const begin = Date.now();
  const report = await work().catch(error => {
    console.error(error);
    return { success: false } as Partial<VitestReport> & { success: boolean };
  });
  results.push({
    name,
    ok: report.success,
    passed: report.numPassedTests ?? 0,
    failed: report.numFailedTests ?? 0,
    seconds: Math.round((Date.now() - begin) / 1000),
  });
}

const command =
  (name: string, ...args: string[]) =>
  async () => ({
    success: spawnSync(bin(name), args, { stdio: 'inherit' }).status === 0,
  });

const vitest = (config: string) => async () => {
  const output = `.cache/${config.replaceAll(/\W/g, '-')}.json`;
  const args = [
    'run',
    '--config',
    config,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${output}`,
  ];
  const { status } = spawnSync(bin('vitest'), args, { stdio: 'inherit' });
  const report = JSON.parse(readFileSync(output, 'utf8')) as VitestReport;
  return { ...report, success: status === 0 };
};

mkdirSync('.cache', { recursive: true });
await step('Lint', command('biome', 'check', '--error-on-warnings'));
await step('Import cycles', async () => {
  const cycles = await findCycles();
  for (const cycle of cycles) console.error(cycle.join('\n  → '));
  return { success: !cycles.length };
});
await step('Types', command('tsc'));
await step('Unit tests', vitest('vitest.config.ts'));
await step('Build', async () => {
  await import('./buildForTests');
  return { success: true };
});
if (results.at(-1)?.ok) {
  process.env.CHROMIUM_PATH = ensureChromium();
  await step('Browser tests', vitest('e2e/vitest.config.ts'));
}

console.log('\nSummary');
for (const { name, ok, seconds } of results) console.log(`  ${ok ? '✓' : '✗'} ${name} (${seconds} s)`);
const sum = (key: 'passed' | 'failed') => results.reduce((total, result) => total + result[key], 0);
const brokenSteps = results.filter(result => !result.ok && !result.failed).length;
console.log(`\n${sum('passed')} passed, ${sum('failed') + brokenSteps} failed`);
process.exit(results.every(result => result.ok) ? 0 : 1);
