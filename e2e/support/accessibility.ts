/** What stands in the way of people who use a screen reader or the keyboard, as far as a program can tell. */
import { createRequire } from 'node:module';
import type axe from 'axe-core';
import type { Page } from 'playwright-core';

const path = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

/** Each fault with the elements that have it, on the whole page or in the part that the selector names. */
export async function findAccessibilityViolations(page: Page, part = 'html'): Promise<string[]> {
  await page.addScriptTag({ path });
  const { violations } = await page.evaluate(
    part =>
      // The app keeps its size as an installed one does.
      (globalThis as unknown as { axe: typeof axe }).axe.run(part, {
        rules: { 'meta-viewport': { enabled: false } },
      }),
    part,
  );
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`);
}
