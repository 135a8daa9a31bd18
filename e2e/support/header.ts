import type { Page } from 'playwright-core';

/** Selectors that match in both headers of a phone: the classic one, and the one with "accessibility_header". */
export const backButton = ':is(.page-header > .back, .header-button-back)';
export const headerTitle = ':is(.page-header .title-span, .header-title)';

/** Opens the settings with the user menu. Only works on a desktop, with Ada signed in. */
export async function openChannelSettings(page: Page) {
  await page
    .locator('#header')
    .getByRole('button', { name: /Ada Brandt|menu/i })
    .last()
    .click();
  await page.locator('a[href*="/settings/channels"]:visible').click();
}
