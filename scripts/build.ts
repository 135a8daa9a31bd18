/** `npm run build`: the static app in `dist/`. */
import { createRsbuild, loadConfig } from '@rsbuild/core';
import { buildAssets } from './assets';
import { checkTexts } from './buildTexts';
import { addContentHashes } from './contentHashes';
import { packFiles } from './packFiles';

/** `pack` also writes compressed copies of the files, which takes longer than the build itself. */
export async function build({ pack = true } = {}) {
  process.env.NODE_ENV = 'production';
  await checkTexts();
  await buildAssets();
  addContentHashes();
  const { content } = await loadConfig({ envMode: 'production' });
  const rsbuild = await createRsbuild({ config: content });
  await rsbuild.build();
  if (pack) await packFiles(rsbuild.context.distPath);
}

if (process.argv[1]?.endsWith('build.ts')) {
  await build();
  console.log('The app is in dist/. Edit dist/src/app.json to point it at a backend.');
}
