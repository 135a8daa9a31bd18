// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { appendToGallery, readGallery, renderGallery } from './galleryMarkup';

// Checks the gallery markup from both sides: which size class and tile sizes a number of images
// leads to, and whether entries survive being rendered, appended and read back.
beforeEach(() => void setUpApp());

/**
 * Width and height are both set, so renderFigure writes them at once and no image has to be
 * loaded.
 */
const entry = (width: number, name = 'a') => {
  const src = `http://localhost:4000/media/image/upload/v1/${name}.jpg`;
  return { src, preview: src, title: '', label: '', width, height: 100 };
};
const describeTiles = (gallery: Element) =>
  [...gallery.children].map(
    tile => /w_\d+,h_\d+/.exec(tile.getAttribute('style')!) + (tile.matches('.small') ? ' small' : ''),
  );

// The widths lie right at the thresholds: 519 is small against 520, and 256 is small against 257,
// while 257 itself is not.
test.each([
  [[519], 'single', ['w_520,h_314 small']],
  [[600, 256], 'one', ['w_257,h_257', 'w_257,h_257 small']],
  [[600, 257, 256], 'two', ['w_520,h_314', 'w_257,h_257', 'w_257,h_257 small']],
  [[600, 200, 200, 200, 200, 200], 'multiple', ['w_520,h_314', ...Array(5).fill('w_125,h_125')]],
])('creates for images %j px wide a gallery with the class "%s"', (widths, sizeClass, tiles) => {
  const gallery = renderGallery(widths.map(width => entry(width)));
  expect(gallery.className).toBe(`picture-gallery plugin mceNonEditable ${sizeClass}`);
  expect(describeTiles(gallery)).toEqual(tiles);
});

test("appending images keeps the gallery's type, and their names and titles", () => {
  // The apostrophe, quote and bracket would break the style or the attributes if they were not
  // escaped.
  const entries = [entry(600), { ...entry(600, "it's (1)"), title: '"<b>' }];
  const gallery = renderGallery(entries.slice(0, 1), 'slideshow');
  appendToGallery(gallery, entries.slice(1));
  expect([gallery.dataset.type, gallery.matches('.one:not(.single)')]).toEqual(['slideshow', true]);
  expect(readGallery(gallery)).toEqual(entries);
  expect(gallery.lastElementChild!.getAttribute('style')).toContain("/it%27s (1).jpg');");
});
