/** Playing video and audio, reading documents, and uploading files. */
import { randomBytes } from 'node:crypto';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { appForFile, openForTests } from './support/appForFile';
import { becomes } from './support/becomes';

/**
 * Drives one gallery page through players, a document viewer and an upload field, and judges the
 * results mainly by what the page shows. The callback of `openForTests` assigns `page`, which the
 * tests share, so a route or a started player left behind could disturb later steps. Playback is
 * read from the media elements by `countPlaying`, while failures come from intercepted requests. A
 * route has to be removed before the step that is expected to succeed.
 */
const app = appForFile();
let page: Page;
openForTests(app, async () => {
  page = await app.open('/gallery.html?section=players-and-uploads');
});

/**
 * Counts players that have moved past the start. A paused one still counts, so the number does not
 * fall when playback stops.
 */
const countPlaying = (selector: string) =>
  page
    .locator(selector)
    .evaluateAll((players: HTMLMediaElement[]) => players.filter(player => player.currentTime > 0).length);

test('videos play in their frame, hosted ones in the player of their platform, those of texts in a dialog', async () => {
  // `.first()` reaches the next video because a started one gives up its play button; the count
  // thus goes 1, 2, 3.
  for (const count of [1, 2, 3]) {
    await page.getByTestId('playbutton').first().click();
    await becomes(() => countPlaying('video'), count);
  }
  await page.locator('.video .play').click();
  await becomes(() => countPlaying('.dialog video'), 1);
  await page.locator('.dialog .ok-button').click();
  await becomes(() => page.locator('.dialog').count(), 0);
});

test('a video whose file is missing says so, and can be played again', async () => {
  await page.reload();
  const isVideo = (url: URL) => url.pathname.endsWith('.webm');
  const plays = {
    video: page.getByTestId('playbutton').first(),
    '.dialog video': page.locator('.video .play'),
  };
  for (const [selector, play] of Object.entries(plays)) {
    await page.route(isVideo, route => route.fulfill({ status: 404 }));
    await play.click();
    // The click waits for the message and also dismisses it, together with the player or dialog.
    await page.getByText('The video cannot be played at the moment.').click();
    await becomes(() => page.locator('video, .dialog').count(), 0);
    await page.unroute(isVideo);
    await play.click();
    await becomes(() => countPlaying(selector), 1);
    // Removes the video that now plays in its frame, which would break the count of 0 in the
    // second pass.
    await page.reload();
  }
});

test('audio that could not be loaded is loaded again by the play button', async () => {
  const isAudio = (url: URL) => /\.(mp3|wav|ogg)$/.test(url.pathname);
  await page.route(isAudio, route => route.abort());
  await page.reload();
  // The route may go only after the error is recorded; otherwise the first load could succeed and
  // leave nothing to recover.
  await page.waitForFunction(() => document.querySelector('audio')?.error);
  await page.unroute(isAudio);
  await page.locator('.ui-commons__audio-player__wrapper button').first().click();
  await becomes(() => countPlaying('audio'), 1);
  await page.reload();
});

test('audio can be played, paused and moved to another position', async () => {
  const bar = page.locator('.ui-commons__audio-player__wrapper').first();
  await bar.getByRole('button', { name: 'Play' }).click();
  await becomes(() => countPlaying('audio'), 1);
  await bar.getByRole('button', { name: 'Pause' }).click();
  await bar.getByRole('slider').focus();
  await page.keyboard.press('End');
  const [time, duration] = await bar
    .locator('audio')
    .evaluate((audio: HTMLAudioElement) => [audio.currentTime, audio.duration]);
  // One decimal place tolerates a difference below 0.05 seconds.
  expect(time).toBeCloseTo(duration, 1);
});

test('a document opens over the page, can be zoomed, and closes', async () => {
  const viewer = page.locator('.ui-commons__pdf-viewer__wrapper');
  const getWidth = () =>
    viewer
      .locator('canvas')
      .first()
      .evaluate(canvas => canvas.clientWidth);
  await page.locator('.attachment.pdf').first().click();
  await becomes(getWidth, 800);
  await viewer.getByText('Safety report').waitFor({ state: 'attached' });
  await viewer.getByRole('button', { name: 'Zoom Out' }).click();
  // One step out scales by 0.8: 800 becomes 640.
  await becomes(getWidth, 640);
  await viewer.locator('canvas').first().click();
  expect(await viewer.count()).toBe(1);
  await page.keyboard.press('Escape');
  await becomes(() => viewer.count(), 0);

  await page.locator('.attachment.pdf').nth(1).click();
  await viewer.getByText('There was an error while opening the document.').click();
  await becomes(() => viewer.count(), 0);
});

test('Back closes a document and frees the page', async () => {
  const viewer = page.locator('.ui-commons__pdf-viewer__wrapper');
  // Adds an entry of the same document, so that going back does not unload the page.
  await page.evaluate(() => history.pushState(null, '', '#document'));
  await page.locator('.attachment.pdf').first().click();
  await viewer.locator('canvas').first().waitFor();
  await page.goBack();
  await becomes(() => viewer.count(), 0);
  expect(await page.evaluate(() => document.body.style.position)).toBe('');
});

test('a video is uploaded in pieces, in spite of a lost piece and a lost connection', async () => {
  const field = page.locator('.file-upload').nth(2);
  const sent: string[] = [];
  let isRefused = false;
  await page.route('**/demo/hosted-video/*', async route => {
    if (isRefused) return route.fulfill({ status: 413 });
    sent.push(route.request().headers()['mi24-upload-current-chunk'] ?? '');
    // Piece 2 is lost here, and its repetition is the third request. The fourth, piece 3, meets
    // the lost connection, which gives 1, 2, 2, 3, 3.
    if (sent.length === 2) return route.abort();
    if (sent.length !== 4) return route.continue();
    await page.context().setOffline(true);
    setTimeout(() => page.context().setOffline(false), 500);
    return route.abort();
  });
  const upload = async (megabytes: number) => {
    // Must listen before the click, or the chooser could open unnoticed.
    const picking = page.waitForEvent('filechooser');
    await field.locator('.input').click();
    const buffer = randomBytes(megabytes * 1024 * 1024);
    await (await picking).setFiles({ name: 'flight.webm', mimeType: 'video/webm', buffer });
  };
  const countProgress = () => field.locator('.video-upload-progress > *').count();

  await upload(5);
  await field.getByRole('progressbar').waitFor();
  await becomes(countProgress, 0);
  expect(sent).toEqual(['1', '2', '2', '3', '3']);
  expect(await page.locator('.growl').count()).toBe(0);

  isRefused = true;
  // The small file shows that the message follows from status 413 and not from the size.
  await upload(0.1);
  await page.getByText('does not exceed the maximum size of 4.0 GB').waitFor();
  expect(await countProgress()).toBe(0);
});
