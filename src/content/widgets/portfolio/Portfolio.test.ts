// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, readContent, renderContent, widgetMarkup } from '../../testContent';
import { Portfolio } from './Portfolio';

// Checks that portfolio markup passes through the editor, that readers get cropped pictures and
// harmless links, and how texts typed on the page compete with those of the dialog.
beforeEach(() => void setUpApp());

const picture =
  'data-panel-image="https://media.trovane.example/x/image/upload/v1/a.jpg" data-panel-crop-width="1600" ' +
  'data-panel-crop-height="900" data-panel-crop-origin-x="5" data-panel-crop-origin-y="0"';
/**
 * The default has an empty image attribute because saving always writes that attribute, even
 * without a picture.
 */
const panel = (title: string, attributes = 'data-panel-image=""') =>
  `<div data-panel="" ${attributes}><div data-panel-title="">${title}</div><div data-panel-description=""></div></div>`;
const markup = (...panels: string[]) => widgetMarkup('Portfolio', {}, panels.join(''));

test.each([
  ['panels', markup(panel('R&amp;<b>D</b>', `${picture} data-panel-link="/a"`), panel('B')), undefined],
  ['a picture without a crop', markup(panel('A', 'data-panel-image="/a.jpg"')), undefined],
  ['with other children, which are removed', markup('<p>Stray</p>'), markup()],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

test('crops the picture, and removes script URLs', async () => {
  const root = await renderContent(
    markup(
      panel('A', `${picture} data-panel-link="/a"`),
      panel('B', 'data-panel-link="javascript:alert(1)"'),
    ),
  );
  // Card B has lost its script URL and is therefore not rendered as a link at all.
  expect([...root.querySelectorAll('a')].map(link => link.getAttribute('href'))).toEqual(['/a']);
  // The crop of 1600 × 900 is reduced to a width of 500, and 500 × 900 / 1600 = 281.25 becomes
  // 281.
  expect(root.querySelector('img')!.src).toContain('c_crop,w_1600,h_900,x_5/c_limit,w_500,h_281/v1/a.jpg');
});

test('saves texts that were edited on the page, and passes them to the dialog, which can replace them', async () => {
  const root = await renderContent(markup(panel('A'), panel('B')), { isEditor: true });
  const [first, second] = root.querySelectorAll('[data-panel-title][contenteditable]');
  // An emptied title must be saved as empty, and must not fall back to the stored "A".
  first.textContent = '';
  second.textContent = 'Typed';
  expect(await readContent(root)).toBe(markup(panel(''), panel('Typed')));

  const widget = new Portfolio();
  const values = { panels: [{ title: 'A' }, { title: 'B' }] };
  expect(await widget._prepareInitialValues(values, root.innerHTML)).toMatchObject({
    panels: [{ title: '' }, { title: 'Typed' }],
  });
  // With `isEdit` set, the same page HTML no longer overrides the dialog's titles.
  expect(widget.getCode(values, root.innerHTML, true)).toBe(markup(panel('A'), panel('B')));
});
