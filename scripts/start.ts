/** `npm start`: serves the app with the demo backend, and builds it first if it has changed. */
import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startDemo } from '../demo/server';
import { build } from './build';
import { checkPort } from './checkPort';
import { sourceHash } from './sourceHash';

const distDir = process.env.DIST_DIR ?? 'dist';
const stampFile = join(distDir, '.source-hash');
const port = Number(process.env.PORT ?? 4000);
await checkPort(port, process.env.HOST);

const hash = await sourceHash();
const isBuilt = existsSync(stampFile) && (await readFile(stampFile, 'utf8')) === hash;
if (!isBuilt) {
  console.log('Building the app …');
  await build();
  await writeFile(stampFile, hash);
}
await startDemo({ port, host: process.env.HOST, distDir, announce: true });
