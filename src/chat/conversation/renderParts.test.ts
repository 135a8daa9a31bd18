// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { parseStored } from '~/ui/util/inertHtml';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { renderPart } from './renderParts';

// The element is first allowed in the general sanitization rules. The test therefore shows that
// messages are stricter than those rules, and that the text inside the block still appears.
test.each(['text/plain', 'text/html'])('a %s message cannot contain a content block', mimeType => {
  setUpApp();
  extendSanitizationRules({ elements: ['embedded-block'], attributes: ['url'] });
  const body = '<embedded-block url="https://a.example/">Hello</embedded-block>';
  const element = renderPart([{ mimeType, body }], 0, 100)!;
  expect(element.querySelector('embedded-block')).toBeNull();
  expect(element.textContent).toContain('Hello');
});

// A quote and an angle bracket would end the attribute if they were inserted as they are. The
// player is stored encoded in a data attribute, so it has to be decoded and parsed before its
// elements can be checked.
test('URL and type of a video cannot add markup to its player', () => {
  setUpApp();
  const url = 'https://media.example/a.mp4?"><img src=x>';
  const part = { mimeType: 'video/mp4"><img src=x>', attachment: { name: 'a.mp4', resourceInfo: { url } } };
  const video = renderPart([part], 0, 100)!.querySelector<HTMLElement>('.video')!;
  const player = parseStored(decodeURIComponent(video.dataset.html!));
  expect(player.querySelector('video > source')?.getAttribute('src')).toContain('media.example/a.mp4');
  expect(player.querySelector('img')).toBeNull();
});

// The name is cut to about 255 characters and the format to 10, which stays below 300 together
// with the spacing. An empty type with an attachment is still shown as a file.
test('an endless file name does not fill the conversation, and incomplete parts are left out', () => {
  setUpApp();
  const attachment = { name: 'a'.repeat(9000), resourceInfo: { url: '/a', format: 'b'.repeat(9000) } };
  expect(renderPart([{ mimeType: '', attachment }], 0, 100)!.textContent.length).toBeLessThan(300);
  for (const part of [null, {}, { mimeType: null }])
    expect(renderPart([part as never], 0, 100)).toBeUndefined();
});
