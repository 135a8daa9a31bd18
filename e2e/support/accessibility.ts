/** Finds accessibility violations with axe-core. */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type axe from 'axe-core';
import type { Page } from 'playwright-core';

const source = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** Returns the violations with their elements, for the whole page or the part that matches the selector. */
export async function findAccessibilityViolations(page: Page, part = 'html'): Promise<string[]> {
  // The content security policy would block a script element.
  await page.evaluate(source);
  await waitForAnimations(page);
  const { violations } = await page.evaluate(
    part =>
      // The app disables zooming on purpose.
      (globalThis as unknown as { axe: typeof axe }).axe.run(part, {
        rules: { 'meta-viewport': { enabled: false } },
      }),
    part,
  );
  return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join('\n')}`);
}

/** Waits until dialogs and menus have faded in or out, because their contrast is lower until then. */
const waitForAnimations = (page: Page) =>
  page.evaluate(async () => {
    // Some dialogs begin to fade in only after their first frame.
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
    const ending = document
      .getAnimations()
      .filter(
        ({ playState, effect }) =>
          playState === 'running' && effect?.getComputedTiming().endTime !== Infinity,
      );
    await Promise.allSettled(ending.map(({ finished }) => finished));
  });
