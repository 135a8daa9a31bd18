/**
 * Runs the TypeScript script with the given name, for all npm scripts. Installs the packages first if the lock file has
 * changed. Must be plain JavaScript, because it runs before anything is installed.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
const [script, ...args] = process.argv.slice(2);
const run = (command, commandArgs, shell = false) => {
  const { status, signal, error } = spawnSync(command, commandArgs, { cwd: root, stdio: 'inherit', shell });
  if (error) throw error;
  return signal ? 130 : (status ?? 1);
};

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`This app needs Node.js 20.19 or later; this is ${process.version}.`);
  process.exit(1);
}

const lock = readFileSync(join(root, 'package-lock.json'), 'utf8');
const stamp = join(root, 'node_modules', '.installed-lock');
if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== lock) {
  console.log('Installing packages …');
  // On Windows, npm is a batch file, which needs a shell.
  const status = run('npm ci --no-audit --no-fund --loglevel=error', [], true);
  if (status) process.exit(status);
  writeFileSync(stamp, lock);
}

process.exit(run(process.execPath, ['--import', 'tsx', join('scripts', `${script}.ts`), ...args]));
