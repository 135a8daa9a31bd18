/**
 * Builds the text bundles that the app loads when it starts, from one source file per area in `resources/`. Each
 * language has a bundle per front end, and one that all front ends share.
 */
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

/** `du` is the informal German, if it differs from the formal. */
interface SourceText {
  en: string;
  de: string;
  du?: string;
  /** The wording may be changed. That of all other texts is fixed. */
  own?: boolean;
}
type SourceTexts = Record<string, SourceText>;

const sourceDir = 'resources';
/** Areas whose texts are in the shared bundle. The texts of the others are in the bundles of each front end. */
const sharedAreas = new Set(['foundation', 'ui']);
const frontEnds = ['', 'admin', 'control', 'access'];
const locales: Record<string, (text: SourceText) => string> = {
  en_US: text => text.en,
  de_DE: text => text.de,
  de_DE_informal: text => text.du ?? text.de,
};

async function readAreas(): Promise<Map<string, SourceTexts>> {
  const files = (await readdir(sourceDir))
    .filter(file => file.endsWith('.json') && file !== 'app.json')
    .sort();
  const areas = new Map<string, SourceTexts>();
  for (const file of files) areas.set(file.slice(0, -'.json'.length), await readTexts(join(sourceDir, file)));
  return areas;
}

async function readTexts(file: string): Promise<SourceTexts> {
  const source = await readFile(file, 'utf8');
  try {
    return JSON.parse(source);
  } catch (error) {
    throw new Error(`${file}: ${(error as Error).message}`, { cause: error });
  }
}

async function writeSet(dir: string, texts: SourceTexts) {
  await mkdir(dir, { recursive: true });
  for (const [locale, pick] of Object.entries(locales)) {
    const bundle = Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, pick(text)]));
    await writeFile(join(dir, `ixa.${locale}.json`), JSON.stringify(bundle));
  }
}

export async function buildTexts(outDir: string) {
  const shared: SourceTexts = {};
  const own: SourceTexts = {};
  for (const [area, texts] of await readAreas()) Object.assign(sharedAreas.has(area) ? shared : own, texts);
  await writeSet(join(outDir, 'src/js/shared/resources'), shared);
  for (const frontEnd of frontEnds) await writeSet(join(outDir, 'src', frontEnd, 'js/resources'), own);
}

/** Throws an error that lists the keys that are in more than one file, and those without a German text. */
export async function checkTexts() {
  const known = new Map<string, string>();
  const faults: string[] = [];
  for (const [area, texts] of await readAreas()) {
    for (const [key, { de }] of Object.entries(texts)) {
      if (known.has(key)) faults.push(`"${key}" is defined in both ${known.get(key)}.json and ${area}.json`);
      if (de === undefined) faults.push(`"${key}" in ${area}.json has no German text`);
      known.set(key, area);
    }
  }
  if (faults.length) throw new Error(`Texts are missing or defined twice:\n  ${faults.join('\n  ')}`);
}
