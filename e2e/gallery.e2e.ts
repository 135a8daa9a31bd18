/** The gallery's own health: each section opens without an error, and nothing in it is in anybody's way. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBarriers } from './support/accessibility';
import { desktop, phone, startApp, type TestApp } from './support/app';

let app: TestApp;
beforeAll(async () => {
  app = await startApp();
});
// Errors of the pages fail here.
afterAll(() => app?.close());

const looks = [
  { name: 'a desktop in a dark colour', options: desktop, color: 'Dark' },
  { name: 'a phone in a light colour', options: phone, color: 'Light' },
];

test.each([
  'Colours, icons, controls',
  'Dialogs, messages, busy states',
  'People and inputs',
  'Pictures',
  'Players and uploads',
  'Trails',
])(
  '%s',
  async title => {
    for (const { name, options, color } of looks) {
      const section = title.toLowerCase().replaceAll(/\W+/g, '-');
      const page = await app.open(`/gallery.html?section=${section}`, options);
      await page.getByRole('heading', { name: title }).waitFor();
      await page.getByLabel('Branch colour').selectOption({ label: color });
      await page.waitForLoadState('networkidle');
      expect(await findBarriers(page), name).toEqual([]);
      await page.context().close();
    }
  },
  60_000,
);
