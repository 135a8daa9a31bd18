/**
 * Builds the icon font from the SVGs in public/icons: the five font files, and the configuration that the icon picker
 * reads. To change an icon, replace its SVG (256 x 256, one filled path) and run `npx tsx scripts/buildIcons.ts`. A new
 * icon also needs a line in glyphs.json and a name in IconChar.ts. The output is deterministic.
 */
import { createHash } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import ttf2eot from 'ttf2eot';
import ttf2woff from 'ttf2woff';
import ttf2woff2 from 'ttf2woff2';
import type { IconFontConfig, IconGlyph } from '../src/ui/icons/iconFontConfig';

interface GlyphSource {
  css: string;
  /** The hexadecimal code point. Never change it, as stored content refers to it. */
  code: string;
  src?: 'fontawesome';
  search?: string[];
}

const root = fileURLToPath(new URL('..', import.meta.url));
const sourceDir = join(root, 'public/icons');
/** The app loads the font from the same folder as its bundles. */
const fontDir = join(root, 'public/js');
const configFile = join(root, 'src/ui/icons/generated/iconFontConfig.json');

const fontName = 'trovane-icons';
const unitsPerEm = 1000;
const ascent = 850;
const sourceSize = 256;
/** The size of an icon in the font. Larger than the em, because the SVGs usually have an empty border. */
const drawnSize = 1120;
const advanceWidths: Record<string, number> = { discussion: 1250 };
const defaultAdvanceWidth = 1300;

async function readGlyph({ css, code, src, search }: GlyphSource): Promise<IconGlyph> {
  const svg = await readFile(join(sourceDir, `${css}.svg`), 'utf8');
  const drawing = /^<svg[^>]*><path d="([^"]+)"\/><\/svg>\s*$/.exec(svg)?.[1];
  if (!drawing) throw new Error(`${css}.svg must contain exactly one path`);

  const width = advanceWidths[css] ?? defaultAdvanceWidth;
  const path = svgpath(drawing)
    .scale(drawnSize / sourceSize)
    .translate((width - drawnSize) / 2, (unitsPerEm - drawnSize) / 2)
    .unarc()
    .abs()
    .round(1)
    .toString();
  return {
    uid: createHash('md5').update(css).digest('hex'),
    css,
    code: Number.parseInt(code, 16),
    src: src ?? 'custom_icons',
    ...(src ? {} : { selected: true }),
    svg: { path, width },
    search: search ?? [],
  };
}

function toSvgFont(glyphs: IconGlyph[]): string {
  const items = glyphs.map(({ css, code, svg }) => {
    const outline = svgpath(svg.path).scale(1, -1).translate(0, ascent).round(1).toString();
    return `<glyph glyph-name="${css}" unicode="&#x${code.toString(16)};" horiz-adv-x="${svg.width}" d="${outline}"/>`;
  });
  return `<?xml version="1.0" standalone="no"?>
<!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd">
<svg xmlns="http://www.w3.org/2000/svg">
<defs>
<font id="${fontName}" horiz-adv-x="${defaultAdvanceWidth}">
<font-face font-family="${fontName}" font-weight="400" font-stretch="normal" units-per-em="${unitsPerEm}" ascent="${ascent}" descent="${ascent - unitsPerEm}"/>
<missing-glyph horiz-adv-x="${defaultAdvanceWidth}"/>
${items.join('\n')}
</font>
</defs>
</svg>
`;
}

/** Formats lists of strings on one line, as the project's formatter does. */
function toJson(config: IconFontConfig): string {
  const text = JSON.stringify(config, null, 2);
  return `${text.replace(/\[\s+("[^\]]*")\s+\]/g, (_, items: string) => `[${items.replace(/,\s+/g, ', ')}]`)}\n`;
}

export async function buildIcons(): Promise<void> {
  const sources: GlyphSource[] = JSON.parse(await readFile(join(sourceDir, 'glyphs.json'), 'utf8'));
  const glyphs = await Promise.all(sources.map(readGlyph));
  const config: IconFontConfig = {
    name: fontName,
    css_prefix_text: 'icon-',
    css_use_suffix: false,
    hinting: true,
    units_per_em: unitsPerEm,
    ascent,
    glyphs,
  };

  const svgFont = toSvgFont(glyphs);
  const ttf = svg2ttf(svgFont, { ts: 0, description: 'Icons', url: '' }).buffer;
  const fonts: Record<string, string | Uint8Array> = {
    svg: svgFont,
    ttf,
    eot: ttf2eot(ttf),
    woff: ttf2woff(ttf),
    woff2: ttf2woff2(Buffer.from(ttf)),
  };
  await mkdir(fontDir, { recursive: true });
  await mkdir(dirname(configFile), { recursive: true });
  await writeFile(configFile, toJson(config));
  for (const [format, content] of Object.entries(fonts))
    await writeFile(join(fontDir, `${fontName}.${format}`), content);
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href) await buildIcons();
