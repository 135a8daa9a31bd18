/** Dragging in the settings dialogs: the rows of a list, the hero image's mobile zone, and the crop area. */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { desktop } from './support/app';
import { appForFile } from './support/appForFile';
import { openPageInEditor, startAs } from './support/editor';
import { openFromMenu, PAGE_MENU_ID } from './support/widgets';

const app = appForFile();

/**
 * The spread keeps the desktop settings and adds touch, which Playwright's `tap` needs. The caller
 * has to close the returned page.
 */
async function openOnTouchScreen(entry: string) {
  const page = await startAs(app, { ...desktop, hasTouch: true });
  await openPageInEditor(page, PAGE_MENU_ID);
  return { page, dialog: await openFromMenu(page, entry) };
}

/**
 * `requestAnimationFrame` serves as the promise executor, so it receives `resolve` as its callback
 * and the promise ends with the next frame.
 */
const nextFrame = (page: Page) => page.evaluate(() => new Promise(requestAnimationFrame));

/** Swipes from the middle of the element by the given number of pixels. */
async function swipe(element: Locator, right: number, down: number) {
  const page = element.page();
  // Hovering scrolls the element into view, so the box measured next holds coordinates inside the
  // viewport.
  await element.hover();
  const box = (await element.boundingBox())!;
  const session = await page.context().newCDPSession(page);
  const steps = 12;
  // Sends 13 events: a start in the middle, then 12 moves. With `right` at -300, step 6 is 150
  // pixels to the left and step 12 the full 300.
  for (let step = 0; step <= steps; step++) {
    const x = box.x + box.width / 2 + (right * step) / steps;
    const y = box.y + box.height / 2 + (down * step) / steps;
    await session.send('Input.dispatchTouchEvent', {
      type: step ? 'touchMove' : 'touchStart',
      touchPoints: [{ x, y }],
    });
    // Gives the page a frame to react to each move before the next one arrives.
    await nextFrame(page);
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('rows move by finger and by keyboard; a drop outside the list and Escape change nothing', async () => {
  const { page, dialog } = await openOnTouchScreen('Link list');
  const titles = dialog.getByRole('textbox', { name: 'Link title' });
  const handle = (position: number) =>
    dialog.getByRole('button', { name: `Move item ${position}`, exact: true });
  const expectOrder = async (order: string) => {
    // This also passes at once if no drag has ever started, so the order below has to prove the
    // result.
    await dialog.locator('[data-dnd-dragging]').waitFor({ state: 'detached' });
    // The names contain the order in the form, which must match the one on the screen.
    const read = (inputs: HTMLInputElement[]) => inputs.map(({ name, value }) => `${name}=${value}`);
    // For 'CAB' the inputs must read `links.0.title=C`, `links.1.title=A` and `links.2.title=B`.
    await expect
      .poll(() => titles.evaluateAll(read))
      .toEqual([...order].map((title, index) => `links.${index}.title=${title}`));
  };
  for (const [index, title] of [...'ABC'].entries()) await titles.nth(index).fill(title);

  await swipe(handle(3), 0, -150);
  await expectOrder('CAB');
  // Twice the distance of the first swipe, so the row is released above the list and has to return
  // to its place.
  await swipe(handle(3), 0, -300);
  await expectOrder('CAB');

  for (const [from, end, order] of [
    [1, 'Space', 'ACB'],
    [2, 'Escape', 'ACB'],
  ] as const) {
    await handle(from).press('Space');
    // Each key waits for the announcement of the previous one. The text only has to be attached,
    // as it may be invisible.
    await page.getByText(`Picked up at position ${from} of 3.`).waitFor({ state: 'attached' });
    await page.keyboard.press('ArrowDown');
    await page.getByText(`Position ${from + 1} of 3.`).waitFor({ state: 'attached' });
    await page.keyboard.press(end);
    await expectOrder(order);
  }
  await page.close();
});

test('a finger moves the mobile zone and the crop, and scrolls over the image without moving the zone', async () => {
  const { page, dialog } = await openOnTouchScreen('Hero image');
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 600, height: 600 } });
  await dialog.locator('input[type="file"]').setInputFiles({ name: 'a.png', mimeType: 'image/png', buffer });
  const slider = dialog.getByRole('slider', { name: 'Mobile zone' });
  const getZone = () => slider.getAttribute('aria-valuenow');

  await swipe(slider, -300, 0);
  await expect.poll(getZone).toBe('0');
  // Almost vertical, with 2 pixels to the right: it counts as scrolling, so the zone stays at 0.
  await swipe(slider, 2, -100);
  expect(await getZone()).toBe('0');
  // A tap hits the middle of the slider, hence the 50 below.
  await slider.tap();
  await expect.poll(getZone).toBe('50');

  const getImage = () => slider.locator('img').getAttribute('src');
  // The picture is 600 by 600, so a centred crop 200 high starts at (600 - 200) / 2 = 200.
  expect(await getImage()).toContain('c_crop,w_600,h_200,y_200/');
  await dialog.getByRole('button', { name: 'Crop image' }).tap();
  const crop = page.getByRole('dialog', { name: 'Crop image' });
  await swipe(crop.getByRole('group'), 0, 200);
  await crop.getByRole('button', { name: 'OK' }).click();
  // The slash right after the height proves that there is no `y` any more: the crop has reached
  // the upper edge.
  await expect.poll(getImage).toContain('c_crop,w_600,h_200/');
  await page.close();
});
