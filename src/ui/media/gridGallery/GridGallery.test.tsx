// @vitest-environment jsdom
import { beforeEach, describe, expect, it } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { GridGallery, type GridGalleryProps } from './GridGallery';
import { calculateLayout, fitIntoRows, type GridGalleryItem, type LayoutOptions } from './layout';

/**
 * Checks the grid gallery on two levels: first the layout functions with plain data, then the
 * mounted component in a simulated page. Both use sets of generated pictures that differ only in
 * number and aspect ratio, so the expected rows can be counted by hand. The global `we` is set up
 * anew before each test, because the layout depends on it.
 */
const squares = (count: number, ratio = 1) =>
  Array.from({ length: count }, (_, index) => ({
    type: 'image' as const,
    filename: `${index}.png`,
    aspectRatio: ratio,
  }));

beforeEach(() => {
  // Undoes the `compact` that one of the tests sets. Translations return their key followed by the
  // arguments, so labels can be compared without real texts.
  Object.assign(we, {
    compact: false,
    mobile: false,
    i18n: { get: (key: string, args?: unknown[]) => [key, ...(args ?? [])].join(' ') },
  });
});

describe('rows of a grid gallery', () => {
  const collapsed = { collapsible: true, collapsed: true };
  const expanded = { collapsible: true, collapsed: false };
  // Writes each row as a short text: "i" for a picture, otherwise the type and its count, if it
  // has one.
  const describeRows = (items: GridGalleryItem[], options: LayoutOptions) =>
    fitIntoRows(items as Parameters<typeof fitIntoRows>[0], options).map(row =>
      row.items.map(item => (item.type === 'image' ? 'i' : `${item.type}${item.count ?? ''}`)).join(' '),
    );

  // Shown and hidden pictures add up to the whole set: collapsed, 1 + 3 are shown and 6 counted on
  // the button. Expanded, 1 + 4 + 5 are shown, and the button has no count. Six pictures need no
  // button, since the last one takes no more room than the button would.
  it.each<[string, GridGalleryItem[], LayoutOptions, string[]]>([
    ['one picture', squares(1), collapsed, ['i']],
    ['two wide pictures', squares(2, 5), collapsed, ['i i']],
    ['a long collapsed set', squares(10), collapsed, ['i', 'i i i collapse6']],
    ['the same expanded', squares(10), expanded, ['i', 'i i i i', 'i i i i i collapse']],
    ['a last picture that fits into the row', squares(6), collapsed, ['i', 'i i i i i']],
    ['a teaser', squares(10), { moreURL: '/post' }, ['i', 'i i i more6']],
    ['everything', squares(10), { full: true }, ['i', 'i i i i', 'i i i i i']],
    [
      'a wide picture and a file',
      [...squares(1, 5), { type: 'attachment', aspectRatio: 1 }],
      {},
      ['i', 'attachment'],
    ],
  ])('%s', (_name, items, options, expected) => {
    expect(describeRows(items, options)).toEqual(expected);
  });

  it('do not fill the page, whatever sizes the pictures were stored with', () => {
    // A picture this narrow would be extremely high if it filled the width of a row, so the limit
    // has to hold for every row, including the last.
    const heights = calculateLayout(squares(900, 1e-9), { full: true }).map(row => row.height);
    expect(Math.max(...heights)).toBeLessThanOrEqual(400);
  });

  it('have fewer pictures on a narrow screen, and do not change the given items', () => {
    we.compact = true;
    const items = squares(10);
    expect(describeRows(items, collapsed)).toEqual(['i', 'i i collapse7']);
    // The layout may adjust ratios only in copies, since callers keep their items and pass them
    // again.
    expect(items[0].aspectRatio).toBe(1);
  });
});

describe('the grid gallery', () => {
  // The tests read the page without waiting, so they rely on `mount` having rendered when it
  // returns.
  const render = (props: GridGalleryProps) => {
    const page = document.createElement('div');
    mount(page, <GridGallery {...props} />);
    return page;
  };

  it('expands and collapses, and keeps the focus on its button', async () => {
    const page = render({ data: squares(10), collapsible: true });
    // An element can only get the focus while it is part of the document.
    document.body.append(page);
    // Looked up anew each time, because the button is in another row after a click and the old
    // element may be gone.
    const toggle = () => page.querySelector<HTMLElement>('.type-collapse button')!;
    expect(page.querySelector('.type-collapse')?.textContent).toBe('+ 6');
    toggle().click();
    // Holds right after the click because the gallery applies the new state synchronously.
    expect(page.querySelectorAll('img')).toHaveLength(10);
    expect(toggle().getAttribute('aria-label')).toBe('feed.collapse-media-items.false');
    expect(document.activeElement).toBe(toggle());
    toggle().click();
    expect(page.querySelectorAll('img')).toHaveLength(4);
  });

  it('renders nothing without items, and removes script URLs from attachments', () => {
    // Unlike the other pictures here, this one has no aspect ratio, and it gets no row.
    expect(render({ data: [{ type: 'image', filename: 'a.png' }] }).innerHTML).toBe('');
    const el = document.createElement('a');
    el.setAttribute('href', 'javascript:alert(1)');
    el.className = 'attachment';
    const page = render({ data: [{ type: 'attachment', el, aspectRatio: 1 }], full: true });
    // Also fails if the link itself is missing, since the result would then be undefined instead
    // of false.
    expect(page.querySelector('a.attachment')?.hasAttribute('href')).toBe(false);
  });
});
