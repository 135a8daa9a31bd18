// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { NativeFileHandle } from '~/foundation/runtime/native/NativeFileHandle';
import { setUpApp } from '~/testing';
import { isSafePicture, isSafePictureFile } from './pictures';
import { writtenArticle, writtenUpdate } from './writtenContent';

/**
 * Checks the picture rules from three sides: a bare address with an optional MIME type, a file
 * from a picture field, and gallery markup that goes through the writers. All three reach
 * `isSafePicture`, so a change to its pattern can affect each table.
 */
const server = 'https://media.example/a/image/upload/c_limit,w_500/v1';
// Only the protocol and the unescaped path count. `logo.svg.png?x=.svg#.svg` passes because a dot
// follows the `.svg` in its path, while `a%2Esv%67z` becomes `a.svgz` and is refused. The URL
// parser drops the line break in `a.s\nvg`.
test.each<[boolean, string, string?]>([
  [true, '/a.png'],
  [true, `${server}/logo.svg.png?x=.svg#.svg`],
  [false, `${server}/a.SVG`],
  [false, `${server}/a%2Esv%67z?token=1`],
  [false, 'https://media.example/a/image/fetch/https%3A%2F%2Fa.example%2Fa.svg%3Fb'],
  [false, 'a.s\nvg'],
  [false, 'url("/a.svg")'],
  [true, ' DATA:image/png;base64,AAAA'],
  [true, 'data:;base64,AAAA'],
  [false, ' DATA: image/SVG+xml;charset=utf-8,a'],
  [false, 'data://image/svg+xml,a'],
  [false, 'url("data:image/svg+xml,a")'],
  [false, '/a', 'image/svg+xml'],
])('%s: a colleague\'s picture "%s" of the type %s is shown', (expected, address, type) => {
  expect(isSafePicture(address, type)).toBe(expected);
});

test.each([
  ['a.svg', '', false],
  ['a', 'image/svg+xml', false],
  ['Data: a.png', 'image/png', true],
])('the picture fields of all colleagues check the file "%s" of the type "%s"', (name, type, expected) => {
  expect(isSafePictureFile({ fileName: () => name, mimeType: () => type } as never)).toBe(expected);
});

// Covers the `catch` branch, which judges `resourcePath` instead of the name. A path without an
// ending, such as `/photos/1`, gives no sign of a drawing and is accepted.
test.each([
  ['/photos/a.webp', true],
  ['/photos/1', true],
  ['/photos/a.SVG', false],
])('the phone shell does not know the type of "%s"', (resourcePath, expected) => {
  vi.stubGlobal('nativeBridgeOne', { files: { readFromDirectory: true } });
  expect(isSafePictureFile(new NativeFileHandle({ resourcePath }))).toBe(expected);
  vi.unstubAllGlobals();
});

test.each([
  '<img src="/a.svg">',
  '<figure class="gallery-image" data-src="/a.svg"></figure>',
  '<img src="/b.png" data-original-src="/a.svg">',
  '<a class="video" href="/a.mp4" data-preview="/a.svg" style="background-image: url(&quot;/a.svg&quot;);"></a>',
])('an update shows no drawing, an article does: %s', html => {
  // An update replaces the image and the figure with a file link, whose `href` may still name the
  // drawing, so that one attribute is cut out before the check.
  setUpApp();
  const gallery = `<div class="picture-gallery">${html}</div>`;
  expect(writtenArticle(gallery)).toBe(gallery);
  expect(writtenUpdate(gallery).replace('href="/a.svg"', '')).not.toContain('/a.svg');
});
