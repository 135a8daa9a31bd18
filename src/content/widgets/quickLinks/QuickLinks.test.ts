// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { QuickLinks } from './QuickLinks';

// Covers how quick links are saved, how titles and links from the dialog are turned into items,
// and which classes and colours the rendered list gets. The dialog tests call `getCode` directly
// and inspect its result as DOM, while the others go through rendering.
beforeEach(() => void setUpApp());

const icon = '<span class="icon we-icon" aria-hidden="true">&gt;</span>';
/**
 * Has an icon before the link and an extra element after it, so that the tests can tell what an
 * edit replaces and what it keeps.
 */
const item = `<li>${icon}<a href="/a" title="R&amp;D">R&amp;D</a><small>kept</small></li>`;
const tiles = { 'conf-type': 'tiles', 'conf-design': '2', 'conf-tile-bg-color': 'red' };
const markup = (attributes: Record<string, string>, items = item) =>
  widgetMarkup('QuickLinks', attributes, `<ul>${items}</ul>`);

// Where the third entry is set, saving adds something: `on-card` for lists, or a title attribute
// equal to the link's text.
test.each([
  ['tiles', markup({ ...tiles, 'conf-secondary-column-mode': 'false' }), undefined],
  [
    'a list, on a card by default',
    markup({ 'conf-type': 'list' }),
    markup({ 'conf-type': 'list', 'on-card': 'true' }),
  ],
  [
    'an anchor without a title attribute',
    markup(tiles, '<li><a href="/a">A</a></li>'),
    markup(tiles, '<li><a href="/a" title="A">A</a></li>'),
  ],
  ['content without a list', widgetMarkup('QuickLinks', tiles, '<p>Soon</p>'), undefined],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

// The title attribute "Hint" differs from the formatted content on purpose: neither may overwrite
// the other while the flag is on.
test("during migration, keeps the link's content as title, and its title attribute", () => {
  setUpApp({ flags: [FeatureFlag.ENABLE_WIDGET_MIGRATION] });
  return expectRoundTrip(markup(tiles, '<li><a href="/a" title="Hint">A <b>B</b></a></li>'));
});

test('links from the dialog keep other elements of their item, and cannot contain scripts', () => {
  const links = [
    { id: '1', title: 'New', link: '/b', originalLinkCode: item },
    { id: '2', title: '<img src="x" onerror="alert(1)">', icon: '>', link: 'javascript:alert(1)' },
  ];
  const root = document.createElement('div');
  root.innerHTML = new QuickLinks().getCode({ links });
  const [edited, added] = root.querySelectorAll('li');
  // The edited link has no icon, so the old one is gone, but the `small` element of the original
  // item survives.
  expect(edited.innerHTML).toBe('<a href="/b" title="New">New</a><small>kept</small>');
  expect(added.firstElementChild!.outerHTML).toBe(icon);
  // The title with the image has to end up as text, and the script URL must not become an `href`.
  expect(added.querySelector('[onerror], [href]')).toBeNull();
});

// Only the last row has a formatted previous title. There the new title is read as markup, yet
// loses its `onclick`.
test.each([
  [undefined, 'R&D <north>', 'R&amp;D &lt;north&gt;'],
  ['<li>Without a link</li>', 'New', 'New'],
  ['<li><a><b>Old</b></a></li>', '<b onclick="run()">New</b>', '<b>New</b>'],
])(
  'a title is stored as text, unless the previous one was formatted: %s',
  (originalLinkCode, title, html) => {
    const root = document.createElement('div');
    root.innerHTML = new QuickLinks().getCode({ links: [{ id: '1', title, link: '/a', originalLinkCode }] });
    expect(root.querySelector('a[href="/a"]')?.innerHTML).toBe(html);
  },
);

// Six links use layout 3, and eight, which have no layout of their own, use 4. Unknown types fall
// back to tiles, unknown directions to vertical.
test.each([
  [tiles, 6, 'type-tiles tile-layout-3 items-6 design-2'],
  [
    { 'conf-type': 'odd', 'conf-secondary-column-mode': 'true' },
    8,
    'type-tiles tile-layout-4 items-8 secondary-column-mode',
  ],
  [{ 'conf-type': 'list', 'conf-direction': 'odd' }, 1, 'type-list direction-vertical'],
])('sets the layout by settings and number of links: %o', async (attributes, count, classes) => {
  const root = await renderContent(markup(attributes, item.repeat(count)));
  expect(root.querySelector('.content-widget')!.className).toBe(
    `quick-links-widget ${classes} content-widget`,
  );
});

// The first tile has no colour and takes red from the settings; the second keeps its blue.
test('a tile can have its own colour', async () => {
  const root = await renderContent(markup(tiles, `${item}<li style="background-color: blue"></li>`));
  expect([...root.querySelectorAll('li')].map(tile => tile.style.backgroundColor)).toEqual(['red', 'blue']);
});
