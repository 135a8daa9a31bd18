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
  await copyPdfData();
  await writeFile(join(staticDir, 'src/dependencies.json'), JSON.stringify(await listDependencies()));
}

/** What the PDF renderer fetches for documents with Asian texts, scanned pages or fonts that they do not bring. */
async function copyPdfData() {
  for (const folder of ['cmaps', 'iccs', 'standard_fonts', 'wasm'])
    await cp(join('node_modules/pdfjs-dist', folder), join(staticDir, 'pdf', folder), { recursive: true });
}
