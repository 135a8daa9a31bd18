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
