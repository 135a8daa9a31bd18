// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { MediaBox } from './MediaBox';

// Feeds stored media boxes to a MediaBox and compares the text that load returns, the markup that
// toHTML writes and the thumbnails in the parent. The stub is hoisted so that it exists before the
// imported modules are evaluated, since jsdom has no ResizeObserver of its own.
vi.hoisted(() => vi.stubGlobal('ResizeObserver', class {}));

const image = (src: string) => `<img height="3" width="4" title="" src="${src}" data-src="${src}">`;
const figure = (src: string) => `<figure data-src="${src}" width="4" height="3"></figure>`;
const video = `<div class="video" style="background-image: url('/v.jpg')" title="V" data-url="/v.mp4" data-html="%3C"></div>`;
const unknown = '<table onclick="x"><tbody><tr><td>1</td></tr></tbody></table>';

test.each([
  ['images and videos', image('/a.jpg') + video, image('/a.jpg') + video],
  [
    'a gallery',
    `<div class="picture-gallery">${figure('/a')}${figure('/b')}</div>`,
    image('/a') + image('/b'),
  ],
  ['an unknown element', unknown + image('/a'), unknown + image('/a')],
])('loads a stored media box with %s, and writes it back', (_, stored, written) => {
  setUpApp();
  const parent = document.createElement('div');
  const box = new MediaBox(parent, () => {});
  expect(box.load(`<p>Text</p><div class="media-box">${stored}</div>`)).toBe('<p>Text</p>');
  expect(box.toHTML()).toBe(`<div class="media-box">${written}</div>`);
  // Each case holds two items: the gallery counts as two because its figures become separate
  // pictures.
  expect(parent.querySelectorAll('.count-2 > .item')).toHaveLength(2);
  expect(parent.querySelector('table')).toBeNull();

  // Loading a value without a box must clear the items of the previous one.
  expect(box.load('<p>Another language</p>')).toBe('<p>Another language</p>');
  expect([box.toHTML(), parent.querySelector('.item')]).toEqual(['', null]);
});
