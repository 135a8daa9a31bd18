/** The static files beside the bundles: texts, the configuration, the licences of what the app uses. */
import { cp, mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { buildTexts } from './buildTexts';
import { listDependencies } from './listDependencies';

export const staticDir = '.cache/static';

export async function buildAssets() {
  await rm(staticDir, { recursive: true, force: true });
  await mkdir(join(staticDir, 'src'), { recursive: true });
  await buildTexts(staticDir);
  await cp('resources/app.json', join(staticDir, 'src/app.json'));
  await writeFile(join(staticDir, 'src/dependencies.json'), JSON.stringify(await listDependencies()));
}
