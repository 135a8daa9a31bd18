// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { replaceAudioAttachments } from './replaceAudioAttachments';

// Puts links to a PDF and two audio files into the page, runs the replacement and reads the result
// by the class names of the player's parts.
test('only replaces audio files by players, each with its own title and size', async () => {
  // The players read their labels from the global `we` while they render, so the stub has to exist
  // before the replacement.
  Object.assign(we, { i18n: { get: (key: string) => key } });
  const attach = (ending: string, inner: string) =>
    `<a class="attachment ${ending}" href="/a.${ending}"><span class="inner">${inner}</span></a>`;
  document.body.innerHTML =
    attach('pdf', '') +
    attach('mp3', '<b class="title">Choir</b><small>a.mp3</small><i class="size">2 MB</i>') +
    attach('wav', '<b class="title">Signal</b>');
  // The player component is imported on demand, so the page changes only after this promise.
  await replaceAudioAttachments(document.querySelectorAll('.attachment'));

  expect([...document.querySelectorAll('a.attachment')].map(({ className }) => className)).toEqual([
    'attachment pdf',
  ]);
  // Lists the texts in page order. A part that is not rendered is missing from the list, while an
  // empty one gives "": the WAV file has no sub-title, but an empty size.
  const read = (part: string) =>
    [...document.querySelectorAll(`.ui-commons__audio-player__${part}`)].map(element => element.textContent);
  expect([read('title'), read('sub-title'), read('file-size')]).toEqual([
    ['Choir', 'Signal'],
    ['a.mp3'],
    ['2 MB', ''],
  ]);
  const link = document.querySelector('.ui-commons__audio-player__download-wrapper a');
  expect([link?.getAttribute('href'), link?.hasAttribute('download')]).toEqual(['/a.mp3', false]);
});
