/** Measures the time from a key press to the painted letter, compared with a plain element with the same text. */
import type { BrowserContextOptions, Locator } from 'playwright-core';
import { desktop, phone } from '../e2e/support/app';
import { messageField } from '../e2e/support/chat';
import { openPostInEditor, richText } from '../e2e/support/editor';
import { addArticle, longArticle } from './content';
import { conversation, openList, scrollThrough } from './lists';
import { amount, median, percentile, printTable, type Row } from './report';
import { linkNames, type Stage, type Tab } from './stage';

/**
 * These are 56 characters including the space at the end. With the pause below, one run types for
 * about 56 × 70 ms = 3.9 s.
 */
const TEXT = 'The lamp on the mast was changed, and the cable is new. ';
/** Milliseconds between two keys. Not a multiple of a frame's duration. */
const PAUSE = 70;

interface Field {
  tab: Tab;
  /** Clicked to place the caret. */
  place: Locator;
}

/**
 * Places the caret, types the text and returns one delay per key together with the average CPU
 * time per key. A delay runs from the time stamp of the key event to a task after the next frame.
 * It throws if the field does not contain the text afterwards, because the delays would then mean
 * nothing.
 */
export async function type({ tab, place }: Field) {
  await place.click();
  await tab.page.waitForTimeout(500);
  // Scripts cannot run in the editor's frame, so the listener is added from the page's window.
  const recording = await tab.page.evaluateHandle(() => {
    const { activeElement } = document;
    // If the caret is in a frame, the outer document reports the frame as its active element, and
    // the key events go to the frame's window. Its own clock is needed as well, since an event's
    // time stamp counts from the time origin of its window.
    const view = activeElement instanceof HTMLIFrameElement ? activeElement.contentWindow : window;
    const delays: number[] = [];
    const onKey = ({ timeStamp }: Event) => {
      const note = () => delays.push((view?.performance.now() ?? 0) - timeStamp);
      // A task that is posted in an animation frame runs after the frame has been painted.
      requestAnimationFrame(() => scheduler.postTask(note, { priority: 'user-blocking' }));
    };
    // In the capture phase, the listener runs before those of the field, which therefore cannot
    // hide the event from it. Another run in the same tab adds its own listener and its own array,
    // so the runs do not mix.
    view?.addEventListener('keydown', onKey, true);
    // The handle refers to the live array in the page, which is still empty here. It is copied
    // with jsonValue after the typing.
    return delays;
  });
  const before = await tab.getCpuTime();
  await tab.page.keyboard.type(TEXT, { delay: PAUSE });
  const perKey = ((await tab.getCpuTime()) - before) / TEXT.length;
  const delays = await recording.jsonValue();
  // A text area has a value. An editable element has none, so its text content is used.
  const written = await place.evaluate(
    element => (element as HTMLTextAreaElement).value ?? element.textContent,
  );
  // Browsers store some spaces of an editable element as non-breaking ones, above all a space at
  // the end, as this text has.
  if (!written.replaceAll('\u00a0', ' ').includes(TEXT))
    throw new Error('The typed text did not appear in the field.');
  return { delays, perKey };
}

/**
 * The new profile belongs to this tab alone, so closing the tab does not affect the app's tab.
 */
async function openBare(stage: Stage, device: BrowserContextOptions, markup: string) {
  const tab = await stage.newTab(await stage.newProfile(device));
  await tab.page.setContent(`<!doctype html><meta name="viewport" content="width=device-width">${markup}`);
  return tab;
}

/**
 * The index starts at 0, so this is the 76th paragraph. The editor and the bare element both get
 * the long article, so the caret is placed equally deep in both.
 */
const middleOf = (editable: Locator) => editable.locator('p').nth(75);

/**
 * Returns the app's field first and the bare one second. measureTyping relies on this order.
 */
export async function openArticle(stage: Stage, device: BrowserContextOptions): Promise<[Field, Field]> {
  const tab = await stage.openApp(device, 'jonas.weber');
  await openPostInEditor(tab.page, addArticle(stage.demo.backend.state, longArticle));
  const style = 'max-width: 720px; font: 17px/28px system-ui';
  const bare = await openBare(stage, device, `<div contenteditable style="${style}">${longArticle}</div>`);
  return [
    { tab, place: middleOf(richText(tab.page)) },
    { tab: bare, place: middleOf(bare.page.locator('div')) },
  ];
}

export async function openConversation(stage: Stage, device: BrowserContextOptions): Promise<[Field, Field]> {
  const tab = await openList(stage, conversation, device);
  // The steps are 20 times as long as in the scrolling benchmark, because the scrolling only
  // prepares the conversation here and is not measured.
  await scrollThrough(tab, conversation, 1000, 5000);
  await tab.page.locator(conversation.entry).last().scrollIntoViewIfNeeded();
  const bare = await openBare(stage, device, '<textarea></textarea>');
  return [
    { tab, place: messageField(tab.page) },
    { tab: bare, place: bare.page.locator('textarea') },
  ];
}

export async function measureTyping(stage: Stage) {
  const rows: Row[] = [];
  const spread = (delays: number[]) =>
    `${amount(median(delays), '', 1)} / ${amount(percentile(delays, 95), 'ms', 1)}`;
  for (const [where, open, device] of [
    ['article of 10,000 words, desktop', openArticle, desktop],
    ['article of 10,000 words, phone', openArticle, phone],
    ['below 1,000 messages, phone', openConversation, phone],
  ] as const) {
    const fields = await open(stage, device);
    // An unmeasured run, so that the first result does not include compiling.
    for (const field of fields) await type(field);
    // The bare element is measured once for each place, and this result is the divisor for both
    // links.
    const bare = await type(fields[1]);
    for (const link of linkNames) {
      // Opening the bare tab has set the stage's link back to "no limit". This call sets it again,
      // and with it the delay of preflight requests.
      await fields[0].tab.setLink(link);
      const app = await type(fields[0]);
      rows.push({
        where,
        link,
        app: spread(app.delays),
        'bare element': spread(bare.delays),
        ratio: amount(median(app.delays) / median(bare.delays), '×', 1),
        'main thread per key': `${amount(app.perKey, 'ms', 1)} (bare ${amount(bare.perKey, '', 1)})`,
      });
    }
    for (const { tab } of fields) await tab.close();
  }
  printTable(`From key press to drawn letter; median / 95th percentile of ${TEXT.length} keys`, rows);
}
