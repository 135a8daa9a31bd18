import type { Page } from 'playwright-core';

/** Selectors that find a part in either of a phone's headers: the markup one, and that of "accessibility_header". */
export const backButton = ':is(.page-header > .back, .header-button-back)';
export const headerTitle = ':is(.page-header .title-span, .header-title)';

/** Through a desktop's user menu, as Ada. */
export async function openChannelSettings(page: Page) {
  await page
    .locator('#header')
    .getByRole('button', { name: /Ada Brandt|menu/i })
    .last()
    .click();
  await page.locator('a[href*="/settings/channels"]:visible').click();
}
