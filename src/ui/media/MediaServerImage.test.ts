// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { MediaServerImage as Image, type ImageTransformation, secureMediaUrlRegex } from './MediaServerImage';
import { isOwnMediaHost } from './mediaHosts';

const prefix = 'https://res.cloudinary.com/acme/image/upload/';
const photo = `${prefix}v1/folder_a/photo.png`;

// A new object for each test, because the screen size test sets `mobile` on it.
beforeEach(() => vi.stubGlobal('we', { _test: true, mobile: false }));
// The configuration and the flags live in shared modules and would otherwise carry over into the
// next test.
afterEach(() => {
  vi.unstubAllGlobals();
  App.whitelabelConfig = undefined;
  FlagMgr.reset();
  FlagMgr.setDeployedFlags([]);
});

describe('URLs of picture variants', () => {
  // The expected part follows `prefix`. The parts come in the order that the code sets, not that
  // of the options, and sizes are truncated towards zero: 500.9 gives 500, -5.7 gives -5, and 0.4
  // gives 0, which is left out. New parts go after existing ones and before the version: `v1` ends
  // the search, so `folder_a` is not taken for a transformation despite its underscore. One NaN
  // leaves the whole URL unchanged, even with a valid height.
  it.each<[string, string, ImageTransformation, string]>([
    [
      'all parts',
      photo,
      { format: 'jpg', bg: '#ffffff', height: 300, width: 500.9, cMode: 'limit' },
      'c_limit,w_500,h_300,b_rgb:ffffff/v1/folder_a/photo.jpg',
    ],
    [
      'detects faces only if the picture is cropped',
      photo,
      { cMode: 'fill', focusFaces: true },
      'g_faces:center,c_fill/v1/folder_a/photo.png',
    ],
    ['no faces', photo, { cMode: 'limit', focusFaces: true }, 'c_limit/v1/folder_a/photo.png'],
    ['without zero sizes, with an offset', photo, { width: 0.4, x: -5.7 }, 'x_-5/v1/folder_a/photo.png'],
    ['a variant of a variant', `${prefix}c_fill,w_100/v1/a.png`, { width: 9 }, 'c_fill,w_100/w_9/v1/a.png'],
    [
      'a variant that replaces another',
      `${prefix}c_fill,w_100/v1/a.png`,
      { width: 9, cleanTransformations: true },
      'w_9/v1/a.png',
    ],
    ['a secured picture', `${prefix}v1234567890/sec_x/a.png`, { width: 9 }, 'w_9/v1234567890/sec_x/a.png'],
    ['no number', photo, { width: Number.NaN, height: 5 }, 'v1/folder_a/photo.png'],
    ['a drawing', `${prefix}v1/a.SVG`, { width: 9 }, 'v1/a.SVG'],
  ])('%s', (_name, url, options, expected) => {
    expect(Image.resizeImage(url, options)).toBe(prefix + expected);
  });

  // The host must match up to its closing slash; beginning with the right name is not enough.
  it('does not change the URLs of other hosts', () => {
    const url = 'https://res.cloudinary.com.evil.example/acme/image/upload/v1/a.png';
    expect(Image.resizeImage(url, { width: 9 })).toBe(url);
  });

  // The pattern is built anew on each call, so a configuration set after the import counts. The
  // dots in the host are literal, which is why `127x0` does not match.
  it('recognises the configured media host by its exact name', () => {
    const url = 'http://127.0.0.1:4170/demo/image/upload/v1/a.png';
    expect(Image.imgIsTransformable(url)).toBe(false);
    App.whitelabelConfig = { secureCdnURL: 'http://127.0.0.1:4170/' };
    expect(Image.imgIsTransformable(url)).toBe(true);
    expect(Image.imgIsTransformable(url.replace('127.0', '127x0'))).toBe(false);
    expect(isOwnMediaHost(url)).toBe(true);
    expect(isOwnMediaHost(photo)).toBe(false);
  });

  it('doubles the size on dense screens', () => {
    vi.stubGlobal('devicePixelRatio', 2);
    expect(Image.resizeImage(photo, { width: 500, adjustToRetina: true })).toContain('/w_1000/');
  });

  // Transformations may precede the version, but it needs exactly ten digits, directly followed by
  // a `sec_` folder.
  it('recognises secured pictures', () => {
    expect(secureMediaUrlRegex.test(`${prefix}w_9/v1234567890/sec_x/a.png`)).toBe(true);
    expect(secureMediaUrlRegex.test(`${prefix}v123/sec_x/a.png`)).toBe(false);
  });

  // 40000 exceeds the limit of 30720. The URL is still returned, and the missing height is
  // reported as 0.
  it('reports sizes that are too large for the media server', () => {
    const report = vi.fn();
    vi.stubGlobal('reportError', report);
    expect(Image.resizeImage(photo, { width: 40000 })).toContain('w_40000');
    expect(report).toHaveBeenCalledWith(new Error('Too big image dimensions! w_40000,h_0'));
  });
});

describe('sizes', () => {
  // In the third case, fitting the width gives 1000 by 950, which is still too high for 500, so
  // the width follows from the height: 2000 / 1900 * 500 = 526. A limit of 0 means no limit on
  // that side.
  it.each([
    [
      [4000, 3000, 1000, 1000],
      [1000, 750],
    ],
    [
      [3000, 4000, 1000, 1000],
      [750, 1000],
    ],
    [
      [2000, 1900, 1000, 500],
      [526, 500],
    ],
    [
      [500, 300, 1000, 1000],
      [500, 300],
    ],
    [
      [500, 300, 0, 150],
      [250, 150],
    ],
  ])('fits %j into its box', ([width, height, maxWidth, maxHeight], [expectedWidth, expectedHeight]) => {
    expect(Image.getPreviewSize(width, height, maxWidth, maxHeight)).toEqual({
      width: expectedWidth,
      height: expectedHeight,
    });
  });

  // Without the flag, the result is 1000 times the default factor 3. With it, each side counts as
  // at least 1000, so 390 and 844 both give 1000 * 0.8 = 800. On mobile, the longer side is used,
  // capped at 1000.
  it('limits content pictures to the size of the screen', () => {
    expect(Image.getMaxScreenContentDimensions()).toEqual({ width: 3000, height: 3000 });
    FlagMgr.setDeployedFlags([FeatureFlag.REAL_SCREEN_SIZE_LIMIT]);
    vi.stubGlobal('innerWidth', 390);
    vi.stubGlobal('innerHeight', 844);
    expect(Image.getMaxScreenContentDimensions(0.8)).toEqual({ width: 800, height: 800 });
    we.mobile = true;
    expect(Image.getMaxScreenContentDimensions()).toEqual({ width: 844, height: 844 });
  });

  // The ratio 600 / 800 = 0.75 is below 16:9, and an explicit format outranks the URL's extension.
  // With the width check, the tall picture fills the target because 800 reaches 500; the 900 by
  // 300 one takes only the target's width.
  it('blurs the padding of portrait photographs only', () => {
    const target = { width: 1000, height: 500 };
    const tall = { url: 'a.jpg', width: 600, height: 800 };
    expect(Image.shouldUseBlurPad(tall, target)).toBe(true);
    expect(Image.shouldUseBlurPad({ ...tall, format: 'gif' }, target)).toBe(false);
    expect(Image.getBlurPadTargetDimensions(tall, target)).toEqual({ width: 600, height: 800 });
    expect(Image.getBlurPadTargetDimensions(tall, target, true)).toEqual(target);
    expect(Image.getBlurPadTargetDimensions({ width: 900, height: 300 }, target, true)).toEqual({
      width: 1000,
      height: 300,
    });
  });
});
