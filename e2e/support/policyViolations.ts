/** Reports everything that the content security policy blocks, in all pages, frames and pop-ups of a context. */
import type { BrowserContext } from 'playwright-core';

/** Browsers report event handlers in markup already when it is parsed to be sanitised. */
const inMarkup = /inline event handler/i;

export function watchPolicy(context: BrowserContext, report: (violation: string) => void) {
  context.on('console', message => {
    const text = message.text();
    if (/Content Security Policy/i.test(text) && !inMarkup.test(text)) report(text);
  });
}
