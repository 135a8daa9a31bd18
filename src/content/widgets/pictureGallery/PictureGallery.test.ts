// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { setUpApp } from '~/testing';
import { renderContent, widgetMarkup } from '../../testContent';

// The void keeps the hook from returning the app, since Vitest would call a returned function as
// cleanup.
beforeEach(() => void setUpApp());

/**
 * Two usable pictures around an empty entry. The quote and bracket in the last address would end a
 * CSS url() early if they were not escaped.
 */
const pictures = [
  { url: '/a.jpg', width: 4, height: 3, title: 'R&D' },
  null,
  { url: '/b").jpg', width: 4, height: 3 },
];
const renderGallery = (data: string, attributes = {}) =>
  renderContent(
    widgetMarkup('PictureGallery', { 'conf-data': data, 'conf-blankslate': 'Soon', ...attributes }),
  );

// Data that is not a list shows nothing, an empty list shows the configured text, and a list
// without a usable picture shows a hint.
test.each([
  ['{broken', /^$/],
  ['"text"', /^$/],
  ['[]', /^Soon$/],
  ['[null, 5, {"url": "javascript:alert(1)"}]', /does not contain images/],
])('shows no slideshow for the data %s', async (data, text) => {
  const root = await renderGallery(data);
  expect(root.textContent).toMatch(text);
  expect(root.querySelector('.carousel')).toBeNull();
});

// The empty entry does not count, so the full list has two pictures and gets two arrows.
test.each([
  [pictures, {}, 2],
  [pictures, { 'conf-show-arrows': 'false' }, 0],
  [pictures.slice(0, 1), {}, 0],
])('shows arrows only for several pictures, and if enabled: %#', async (data, attributes, count) => {
  const root = await renderGallery(JSON.stringify(data), attributes);
  expect(root.querySelectorAll('button:not(.hide)')).toHaveLength(count);
});

test.each([
  ['false', [1]],
  ['true', []],
])('with "disable-preview" %s a click opens the viewer at the indexes %j', async (isDisabled, indexes) => {
  // The spy may still exist from the previous case; resetting it clears the calls recorded there.
  const open = vi.spyOn(NativeBridge, 'openGallery').mockReset().mockResolvedValue();
  const root = await renderGallery(JSON.stringify(pictures), { 'conf-disable-preview': isDisabled });
  expect(root.querySelector('.swiper-counter')!.textContent).toBe('1/2');
  expect(root.querySelector('figure')!.getAttribute('aria-label')).toBe('R&D');
  root.querySelector<HTMLElement>('figure[aria-label="An image"]')!.click();
  // The second picture is third in the data but opens at index 1, because indexes count only the
  // usable pictures.
  expect(open.mock.calls.map(([, index]) => index)).toEqual(indexes);
});
