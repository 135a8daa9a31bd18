/** A post's header image and video: uploading, cropping, choosing a preview, and saving. */
import { readFileSync } from 'node:fs';
import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import sharp from 'sharp';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { openNewPost, save, saveButton, startAs, textInput } from './support/editor';

/**
 * The demo's data is kept between these tests, so each of them uses a title of its own to find its
 * post again.
 */
const app = appForFile();
let page: Page;
let photo: { name: string; mimeType: string; buffer: Buffer };
/**
 * The stored addresses are derived from this name: the video's ends in film.mp4 and that of its
 * preview in film.jpg.
 */
const film = {
  name: 'film.mp4',
  mimeType: 'video/mp4',
  buffer: readFileSync('demo/media/assets/flight.webm'),
};

beforeAll(async () => {
  // The picture is 4:3, so a 16:9 crop has to cut something off: at the full width of 1600 pixels,
  // 900 of the 1200 rows remain.
  const create = { width: 1600, height: 1200, channels: 3, background: 'teal' } as const;
  photo = { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: await sharp({ create }).jpeg().toBuffer() };
});
afterEach(async () => {
  // The failures and delays belong to the shared app and not to the page, so they would affect the
  // next test if they stayed.
  app.demo.control({ failures: [], delays: {} });
  await page.context().close();
});

/**
 * Opens the form for a new post and sets the shared `page`, which the helpers and the cleanup use.
 */
async function startPost(title: string, device: BrowserContextOptions, withVideo = false) {
  page = await startAs(app, device);
  // Set on the click that opens the form, because the flag would also change the channel's page.
  if (withVideo)
    await page.evaluate(() =>
      addEventListener('click', () => FlagMgr.addUserFlag('quellish_news_feed'), {
        capture: true,
        once: true,
      }),
    );
  await openNewPost(page);
  await textInput(page, 'title').fill(title);
}

/**
 * Reads the demo's state directly, so it shows what was really saved. The result is undefined if
 * no post has this title.
 */
const storedContents = (title: string) =>
  [...app.demo.backend.state.posts.values()]
    .map(({ contents }) => contents.en_US)
    .find(text => text?.title === title);

async function pickFile(dropZone: Locator, file: typeof photo) {
  // The chooser opens as soon as the key is pressed, so waiting for it has to start before.
  const chooser = page.waitForEvent('filechooser');
  await dropZone.press('Enter');
  await (await chooser).setFiles(file);
}

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('on a desktop an image is uploaded and cropped by keyboard; a failed upload can be repeated', async () => {
  await startPost('Cropped', desktop);
  // Only the first upload fails, and picking the same file again has to succeed.
  app.demo.control({ failures: [{ path: '/api/media/images', method: 'POST', status: 503, times: 1 }] });
  await pickFile(button('Select image'), photo);
  await page.locator('.growl.error').waitFor();
  await pickFile(button('Select image'), photo);

  const dialog = page.locator('.dialog.crop.open');
  const frame = dialog.locator('.ReactCrop__crop-selection');
  await button('Crop image').press('Enter');
  // Moves the upper left corner to the right, which makes the area narrower. With Control the step
  // is larger than with the arrow key alone.
  await frame.locator('.ord-nw').press('Control+ArrowRight');
  // At the edge, whose offset of 0 is not in the URL.
  for (const key of Array(3).fill('Control+ArrowUp')) await frame.press(key);
  expect(await findAccessibilityViolations(page, '.dialog.crop')).toEqual([]);
  await dialog.locator('.ok-button').press('Enter');
  const preview = page.locator('.editor-field-image img');
  const cropped = await preview.getAttribute('src');

  // When the dialog is opened again, it must show the same crop area.
  await page.locator('.dialog.crop').waitFor({ state: 'detached' });
  await button('Crop image').press('Enter');
  await frame.waitFor();
  await dialog.locator('.ok-button').press('Enter');
  // The address contains the crop, so an equal address means that opening and confirming the
  // dialog has not changed the area.
  expect(await preview.getAttribute('src')).toBe(cropped);

  await save(page);
  // The empty object lets a missing image fail in the expectations below instead of in the
  // destructuring.
  const { crop, thumb } = storedContents('Cropped')?.image ?? {};
  expect(crop?.width).toBeLessThan(1600);
  // The height is rounded to whole pixels, so the ratio may differ from 0.5625 by less than 0.005.
  expect(crop!.height! / crop!.width!).toBeCloseTo(9 / 16, 2);
  // There is an x but no y, because the area was moved to the upper edge. The thumbnail of 240 by
  // 135 is 16:9 as well.
  expect(thumb?.url).toMatch(/\/c_crop,w_\d+,h_\d+,x_\d+\/c_pad,w_240,h_135\//);
});

test('on a phone the image switches between 16:9 and the whole picture', async () => {
  await startPost('Whole', phone);
  await pickFile(button('Select image'), photo);
  await button('Use the whole image').tap();
  await button('Crop to 16:9').tap();
  // 700 by 394 is 16:9 rounded to whole pixels. Here the picture fills that area and is cut,
  // whereas c_pad below fits all of it in and adds borders.
  expect(await page.locator('.editor-field-image img').getAttribute('src')).toContain('c_fill,w_700,h_394');
  await button('Use the whole image').tap();
  await save(page);
  // The whole picture is stored as a crop of its full size, not as a missing crop.
  expect(storedContents('Whole')?.image).toMatchObject({
    crop: { width: 1600, height: 1200 },
    wide: { url: expect.stringContaining('c_pad,w_700,h_394') },
  });
});

test('a video is uploaded and gets a frame as preview, even when the platform check fails', async () => {
  await startPost('Filmed', desktop, true);
  // Without `times` the check keeps failing during this test. The delay keeps the upload running
  // long enough for its progress bar to be seen.
  app.demo.control({
    failures: [{ path: '/api/movingimage/config', status: 500 }],
    delays: { '/api/media': 500 },
  });
  const dialog = page.locator('.video-dialog.open');
  await button('Add video').press('Enter');
  await button('Upload new video').press('Enter');
  await pickFile(button('Select video'), film);
  await dialog.getByRole('progressbar').waitFor({ state: 'attached' });
  await dialog.locator('.ok-button:enabled').waitFor();
  await button('Frame at 50% of the video').press('Enter');
  expect(await findAccessibilityViolations(page, '.video-dialog')).toEqual([]);
  await dialog.locator('.ok-button').press('Enter');

  await page.locator('.video-dialog').waitFor({ state: 'detached' });
  await button('Edit video').press('Enter');
  // Opened again, the dialog must mark the frame that was chosen before, so the choice is
  // recovered from the post's video.
  await dialog.getByRole('button', { name: 'Frame at 50% of the video', pressed: true }).waitFor();
  await page.keyboard.press('Escape');

  await save(page);
  const video = storedContents('Filmed')?.video;
  // The preview's address asks for the frame at 50% of the video, matching the button that was
  // pressed.
  expect(video).toMatchObject({
    url: expect.stringMatching(/film\.mp4$/),
    thumbnail: { url: expect.stringMatching(/so_50p.*film\.jpg$/), width: 640, height: 360 },
  });
  // An uploaded video is stored by its address alone, without code for embedding.
  expect(video).not.toHaveProperty('html');
});

test('a URL that is no video keeps the dialog open, and can be corrected', async () => {
  await startPost('Linked', phone, true);
  const dialog = page.locator('.video-dialog.open');
  await button('Add video').tap();
  await button('Embed external video').tap();
  await dialog.getByRole('textbox').fill('no URL');
  expect(await dialog.locator('.ok-button').isDisabled()).toBe(true);
  // This is a valid URL, so the button becomes available, and only the attempt to use it shows
  // that there is no video.
  await dialog.getByRole('textbox').fill('https://kvor.example/page');
  await dialog.locator('.ok-button').tap();
  await page.getByText('Please make sure that the URL is correct.').waitFor();
  await dialog.getByRole('textbox').fill('https://vimeo.com/123');
  await dialog.locator('.ok-button').tap();
  await button('Edit video').waitFor();
  // The save button can still be disabled for a moment after the dialog has closed, so this
  // retries until it is available.
  await expect.poll(() => saveButton(page).isEnabled()).toBe(true);
  await save(page);
  expect(storedContents('Linked')?.video).toMatchObject({
    url: 'https://vimeo.com/123',
    thumbnail: { width: 640 },
  });
});

test('the crop view works on a smaller copy, returns source pixels, and reopens with its crop', async () => {
  // The size of the copy depends on the pixel density of the screen. Setting it to 1 makes the
  // address with 1000 by 800 pixels predictable.
  page = await app.open('/gallery.html?section=cropping', { ...phone, deviceScaleFactor: 1 });
  // The second round does not touch the slider. It gets the same result only if the view opens
  // again with the crop from the first.
  for (const zoom of ['2', undefined]) {
    await button('Crop in full screen').tap();
    await page.locator('.crop-view img[src*="w_1000,h_800"]').waitFor();
    await page.locator('.crop-view .loader').waitFor({ state: 'detached' });
    if (zoom) await page.getByRole('slider').fill(zoom);
    await page.locator('.crop-view .ok-button').tap();
    await page.locator('.crop-view').waitFor({ state: 'detached' });
    // The result is in pixels of the source and not of the copy. The numbers fit a centred square
    // in a picture of 1600 by 1280: zoom 2 halves the height to 640, which leaves (1600 − 640) / 2
    // = 480 and (1280 − 640) / 2 = 320 as offsets.
    expect(await page.getByAltText('The cropped section').getAttribute('src')).toContain(
      '/upload/c_crop,w_640,h_640,x_480,y_320/v1/',
    );
  }
});
