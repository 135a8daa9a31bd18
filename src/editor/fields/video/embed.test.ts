// @vitest-environment jsdom
import { expect, test } from 'vitest';
import type { OEmbed } from '~/foundation/server/records';
import { applyEmbed } from './embed';

/**
 * The block carries its embed code URI-encoded in `data-html`.
 */
const embedOf = (block?: HTMLElement) => decodeURIComponent(block?.dataset.html ?? '');

// An expected undefined means that no video was recognized, while an empty string means a block
// without embed code. The file ending is matched in either case, so "a.MP4" gets a player, but
// "a.mp4?x=1" does not because the ending must close the URL.
test.each<[string, OEmbed, string | undefined]>([
  [
    'https://v.example/1',
    { type: 'video', html: '<iframe src="//v.example/e/1"></iframe>' },
    '<iframe src="https://v.example/e/1" class="video"></iframe>',
  ],
  ['https://v.example/1', { type: 'link', title: 'Video' }, ''],
  [
    'https://v.example/a.MP4',
    { type: 'link', thumbnail_url: 'still.jpg' },
    '<video class="video" controls="" src="https://v.example/a.MP4" poster="still.jpg"></video>',
  ],
  ['https://v.example/a.mp4?x=1', { type: 'link' }, undefined],
  ['https://v.example/page', { type: 'rich', html: '<p>Text</p>' }, undefined],
])('embeds %s with the response %j', (url, response, embed) => {
  const video = applyEmbed({ url }, response);
  expect(video && embedOf(video.html)).toBe(embed);
});

test("keeps the editor's own thumbnail", () => {
  const response: OEmbed = {
    type: 'video',
    thumbnail_url: 'theirs.jpg',
    thumbnail_width: 9,
    thumbnail_height: 9,
  };
  // The undefined height counts as missing and is filled with the response's 9, while the editor's
  // width of 4 wins over 9.
  const video = applyEmbed(
    { url: 'u', thumbnail: { url: 'own.jpg', width: 4, height: undefined } },
    response,
  );
  expect(video?.thumbnail).toEqual({ url: 'own.jpg', width: 4, height: 9 });
});

test('values cannot break out of their attributes', () => {
  const attack = '"><img src=x onerror=alert(1)>';
  const { html } =
    applyEmbed(
      { url: `https://v.example/${attack}.mp4` },
      { type: 'link', title: attack, provider_name: attack, thumbnail_url: 'x");position:fixed;("' },
    ) ?? {};
  const parsed = document.createElement('template');
  // Parses both the block and the decoded embed code, so markup escaping from either would show up
  // as an extra `img` in the list.
  parsed.innerHTML = `${html?.outerHTML}${embedOf(html)}`;
  expect([...parsed.content.querySelectorAll('*')].map(({ localName }) => localName)).toEqual([
    'div',
    'span',
    'video',
  ]);
  // Without a height the default of 270 applies. The empty position shows that the thumbnail URL
  // added no style of its own.
  expect([html?.style.height, html?.style.position]).toEqual(['270px', '']);
});
