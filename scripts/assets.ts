/** Creates the static files that are not bundled: the texts, the configuration and the PDF renderer's data. */
import { cp, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { buildTexts } from './buildTexts';
import { staticDir } from './staticDir';

export async function buildAssets() {
  const target = staticDir();
  await rm(target, { recursive: true, force: true });
  await mkdir(join(target, 'src'), { recursive: true });
  await buildTexts(target);
  await cp('resources/app.json', join(target, 'src/app.json'));
  await copyPdfData(target);
}

/** The PDF renderer loads these files for documents with Asian texts, scanned pages or fonts that are not embedded. */
async function copyPdfData(target: string) {
  for (const folder of ['cmaps', 'iccs', 'standard_fonts', 'wasm'])
    await cp(join('node_modules/pdfjs-dist', folder), join(target, 'pdf', folder), { recursive: true });
}
