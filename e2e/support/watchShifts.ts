/** Records layout shifts inside the elements that match the selector, in the page's global `moved`. */
import type { Page } from 'playwright-core';

export const watchShifts = (page: Page, selector: string) =>
  page.evaluate(watched => {
    const moved: string[] = [];
    type Shift = PerformanceEntry & { sources: { node?: Node }[] };
    new PerformanceObserver(list => {
      const nodes = (list.getEntries() as Shift[]).flatMap(({ sources }) => sources.map(({ node }) => node));
      for (const node of nodes)
        if (node?.parentElement?.closest(watched)) moved.push(node.textContent || node.nodeName);
    }).observe({ type: 'layout-shift' });
    return Object.assign(window, { moved }) && undefined;
  }, selector);
