/** Opens all sections of the gallery, and checks for errors and accessibility violations. */
import { expect, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';

const app = appForFile();

/**
 * Two pairs instead of all four combinations: each device and each colour is covered, with two
 * page loads per section.
 */
const looks = [
  { name: 'a desktop in a dark colour', options: desktop, color: 'Dark' },
  { name: 'a phone in a light colour', options: phone, color: 'Light' },
];

test.each([
  'Colours, icons, controls',
  'Dialogs, messages, busy states',
  'People and inputs',
  'Pictures',
  'Cropping',
  'Players and uploads',
  'Trails',
  'Post administration',
  'Widget editor',
])(
  '%s',
  async title => {
    for (const { name, options, color } of looks) {
      // The address is derived from the title. Each run of characters that are not word characters
      // becomes one hyphen, so "Colours, icons, controls" gives "colours-icons-controls".
      const section = title.toLowerCase().replaceAll(/\W+/g, '-');
      const page = await app.open(`/gallery.html?section=${section}`, options);
      await page.getByRole('heading', { name: title }).waitFor();
      await page.getByLabel('Branch colour').selectOption({ label: color });
      await page.waitForLoadState('networkidle');
      // The look is the message of the assertion, because both looks run in one test and a failure
      // would not tell them apart.
      expect(await findAccessibilityViolations(page), name).toEqual([]);
      await page.context().close();
    }
  },
  60_000,
);

test('pictures open with the keyboard, and closing them restores the focus', async () => {
  const page = await app.open('/gallery.html?section=pictures');
  // Gives false as long as the global `pswp` does not exist, so polling can begin before the
  // viewer is there.
  const isOpen = () => page.evaluate(() => !!globalThis.pswp?.opener.isOpen);
  for (const [selector, key] of [
    ['img.optimized', 'Enter'],
    ['.gallery-image', 'Space'],
    ['.pig-figure', 'Enter'],
    ['.grid-gallery-item-image', 'Space'],
  ]) {
    // The locator is resolved anew at each use, so the focus check below looks at the first loaded
    // picture at that moment.
    const picture = page.locator(`${selector}:not(.loading)`).first();
    await picture.press(key);
    await expect.poll(isOpen, { message: selector, timeout: 10_000 }).toBe(true);
    await page.keyboard.press('Escape');
    // The focus is read once, without retries, so the viewer has to be out of the document first.
    await page.locator('.pswp').waitFor({ state: 'detached' });
    expect(await picture.evaluate(element => element === document.activeElement)).toBe(true);
  }
}, 60_000);
