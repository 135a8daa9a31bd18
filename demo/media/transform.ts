/** Applies the transformations in a picture's URL: size, crop, background and file format. */
import sharp, { type Sharp } from 'sharp';

/**
 * The keys are the endings a URL may have, the values are sharp's format names. An ending that is
 * not listed here, such as svg, falls back to jpeg in transform.
 */
const FORMATS = { jpg: 'jpeg', jpeg: 'jpeg', png: 'png', webp: 'webp', gif: 'gif' } as const;
const LARGEST = 4000;

interface Wish {
  crop: string;
  width?: number;
  height?: number;
  x?: number;
  y?: number;
  background: string;
  quality?: number;
}

function readWish(segment: string): Wish {
  const parts = new Map(segment.split(',').map(part => [part.slice(0, part.indexOf('_')), part]));
  const text = (name: string) => parts.get(name)?.slice(name.length + 1);
  // Missing or unreadable numbers become undefined and large ones are reduced instead of refused:
  // w_5000 gives 4000, w_12.7 gives 12 and q_auto gives undefined.
  const number = (name: string) => {
    const value = Math.trunc(Number(text(name)));
    return Number.isFinite(value) ? Math.min(value, LARGEST) : undefined;
  };
  // Zero and negative sizes count as not given. The offsets x and y skip this step, so they can be
  // 0 or negative until cutOut limits them.
  const size = (name: string) => {
    const value = number(name);
    return value && value > 0 ? value : undefined;
  };
  const colour = /^rgb:([0-9a-f]{6})$/i.exec(text('b') ?? '')?.[1];
  return {
    crop: text('c') ?? 'scale',
    width: size('w'),
    height: size('h'),
    x: number('x'),
    y: number('y'),
    background: `#${colour ?? 'ffffff'}`,
    quality: size('q'),
  };
}

export async function transform(original: Buffer, segments: string[], ending: string): Promise<Buffer> {
  let picture = original;
  let quality = 80;
  for (const segment of segments) {
    const wish = readWish(segment);
    // The quality carries over to later segments until one sets its own, so q_60 followed by w_300
    // still ends with 60.
    quality = Math.min(wish.quality ?? quality, 100);
    // Each step is stored as PNG because it is lossless, so a chain of segments does not add
    // compression errors. A segment without a width or height leaves the pixels alone.
    if (wish.width || wish.height)
      picture = await (await apply(picture, wish)).png({ compressionLevel: 1 }).toBuffer();
  }
  const format = FORMATS[ending as keyof typeof FORMATS] ?? 'jpeg';
  const result = sharp(picture, { animated: segments.length === 0 });
  // JPEG has no transparency, so transparent areas are filled with white first. They would turn
  // black otherwise.
  if (format === 'jpeg') return result.flatten({ background: '#ffffff' }).jpeg({ quality }).toBuffer();
  return result.toFormat(format).toBuffer();
}

async function apply(picture: Buffer, wish: Wish): Promise<Sharp> {
  const { width, height, background } = wish;
  const image = sharp(picture).rotate();
  switch (wish.crop) {
    case 'crop':
      return cutOut(picture, wish);
    case 'fill':
    case 'thumb':
      return image.resize({ width, height, fit: 'cover' });
    case 'pad':
      return image.resize({ width, height, fit: 'contain', background });
    case 'blurpad': {
      // The ground covers the whole box and the front fits inside it, centred. A square picture in
      // a box of 800 by 400 becomes a front of 400 by 400 over a blurred ground of 800 by 400.
      const ground = await sharp(picture).resize({ width, height, fit: 'cover' }).blur(24).toBuffer();
      const front = await image.resize({ width, height, fit: 'inside' }).toBuffer();
      return sharp(ground).composite([{ input: front }]);
    }
    case 'limit':
      return image.resize({ width, height, fit: 'inside', withoutEnlargement: true });
    case 'fit':
      return image.resize({ width, height, fit: 'inside' });
    default:
      return image.resize({ width, height, fit: 'fill' });
  }
}

/** Crops the picture after its rotation. URLs omit an offset of 0. */
async function cutOut(picture: Buffer, wish: Wish): Promise<Sharp> {
  const { width: fullWidth, height: fullHeight } = (await sharp(picture).metadata()).autoOrient;
  // The area must lie inside the picture, because extract fails otherwise. The size is therefore
  // limited first and the offset second: with a picture 1000 wide, a width of 400 and an x of 800,
  // the left edge moves to 600.
  const width = Math.min(wish.width ?? fullWidth, fullWidth);
  const height = Math.min(wish.height ?? fullHeight, fullHeight);
  const within = (value: number, most: number) => Math.max(0, Math.min(value, most));
  return sharp(picture)
    .rotate()
    .extract({
      left: within(wish.x ?? 0, fullWidth - width),
      top: within(wish.y ?? 0, fullHeight - height),
      width,
      height,
    });
}
