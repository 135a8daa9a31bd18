/**
 * What every npm script passes through: it installs what is missing from the lock file, then hands over to the
 * TypeScript script of that name. Plain JavaScript, because it runs before anything is installed.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
const [script, ...args] = process.argv.slice(2);
const run = (command, commandArgs) => {
  const { status, signal, error } = spawnSync(command, commandArgs, { cwd: root, stdio: 'inherit' });
  if (error) throw error;
  return signal ? 130 : (status ?? 1);
};

if (Number(process.versions.node.split('.')[0]) < 20) {
  console.error(`This app needs Node.js 20 or later; this is ${process.version}.`);
  process.exit(1);
}

const lock = readFileSync(join(root, 'package-lock.json'), 'utf8');
const stamp = join(root, 'node_modules', '.installed-lock');
if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== lock) {
  console.log('Installing packages …');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  const status = run(npm, ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
  if (status) process.exit(status);
  writeFileSync(stamp, lock);
}

process.exit(run(process.execPath, ['--import', 'tsx', join('scripts', `${script}.ts`), ...args]));
