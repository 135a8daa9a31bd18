// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { Accordion } from '../../widgets/accordion/Accordion';
import { revealAccordionMatch } from './revealAccordionMatch';

// The "void" drops the return value, because Vitest would run a function returned here as a
// cleanup.
beforeEach(() => void setUpApp());

const title = (html: string) => `<div data-title="">${html}</div>`;
const content = (html: string) => `<div data-content="">${html}</div>`;
/**
 * The name is also the text of the title, which lets expectOpen report open panels by name. The ID
 * makes the paragraph in the content easy to find.
 */
const panel = (name: string, html = `<p id="in-${name}">x</p>`) =>
  `<div data-panel="">${title(name)}${content(html)}</div>`;
const accordion = (panels: string, attributes = '') =>
  `<accordion-block ${attributes}>${panels}</accordion-block>`;
const bogus = '<br data-mce-bogus="1">';
/**
 * Panel a contains an accordion with panel b, and panel c follows a in the outer accordion.
 */
const nested = panel('a', accordion(panel('b'))) + panel('c');

// The expected markup differs from the stored one where serialising changes it: the title is
// written before the content whatever their order was, and empty parts are filled with a bogus
// line break.
test.each([
  ['nested', accordion(nested, 'auto-collapse="true"'), undefined],
  [
    'content before title',
    accordion(`<div data-panel>${content(accordion(panel('b')))}${title('a')}</div>`),
    accordion(panel('a', accordion(panel('b')))),
  ],
  ['an empty panel', accordion('<div data-panel></div>'), accordion(panel(bogus, bogus))],
  [
    'a widget that contains a widget',
    widgetMarkup('Accordion', { 'conf-auto-collapse': 'true' }, panel('a', widgetMarkup('Button', {}, 'Go'))),
    undefined,
  ],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

/**
 * Joins the titles of the open panels in document order, so "ab" means that a and b are open. It
 * retries because clicks and rendering take effect later.
 */
const expectOpen = (root: Element, names: string) =>
  vi.waitFor(() =>
    expect([...root.querySelectorAll('[aria-expanded="true"]')].map(open => open.textContent).join('')).toBe(
      names,
    ),
  );

// Each list holds the open panels at the start, after one click and after two. With auto-collapse,
// opening b closes a, and closing b does not open a again.
test.each([
  ['', ['', 'b', '']],
  ['expand-first-by-default="true"', ['a', 'ab', 'a']],
  ['expand-first-by-default="true" auto-collapse="true"', ['a', 'b', '']],
])(
  'with "%s", these panels are open before and after clicks on the second: %j',
  async (attributes, states) => {
    const root = await renderContent(accordion(panel('a') + panel('b'), attributes));
    const paragraph = root.querySelector('p');
    for (const open of states) {
      await expectOpen(root, open);
      root.querySelectorAll<HTMLElement>('[role="button"]')[1].click();
    }
    // Compares the node itself, not its text: rendering the markup again would put a new paragraph
    // in its place and lose any widget or caret in it.
    expect(root.querySelector('p')).toBe(paragraph);
  },
);

test('the search on the page opens the panels around a match, and closes the previous ones', async () => {
  const root = await renderContent(accordion(nested));
  const [inner, last] = [root.querySelector('#in-b')!, root.querySelector('#in-c')!];
  // The match lies in b, which lies in a, so both have to open.
  revealAccordionMatch(inner);
  await expectOpen(root, 'ab');
  revealAccordionMatch(last, inner);
  await expectOpen(root, 'c');
  // A match in a title is visible without opening its panel, so a stays closed while c, which held
  // the previous match, closes.
  revealAccordionMatch(root.querySelector('[data-title]')!, last);
  await expectOpen(root, '');
});

test('a widget in a panel is rendered after the accordion, and stays in the page', async () => {
  await renderContent(widgetMarkup('Accordion'));
  // Delays the first load of the view, so that a widget in the panel would have time to render
  // first if nothing made it wait.
  vi.spyOn(customElements.get('accordion-block')!.prototype, 'loadView').mockImplementationOnce(async () => {
    await new Promise(resolve => setTimeout(resolve, 50));
    return import('./AccordionView');
  });
  const afterRender = vi.spyOn(Accordion.prototype, 'afterRender');
  const root = await renderContent(accordion(panel('a', widgetMarkup('Accordion', {}, panel('b')))));
  // The context of the first call is the widget that rendered first. Its element must be in the
  // page, not in markup that the accordion has since replaced.
  expect(root.contains((afterRender.mock.contexts[0] as Accordion).widget)).toBe(true);
});
