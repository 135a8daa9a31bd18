// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { Section } from './Section';

beforeEach(() => void setUpApp());

/**
 * Joins the columns with a line break, as getCode does, so that the saved markup can be compared
 * as a string.
 */
const section = (gridType: string, columns: string[], attributes = {}) =>
  widgetMarkup(
    'Section',
    { 'conf-grid-type': gridType, ...attributes },
    columns.map(column => `<div>${column}</div>`).join('\n'),
  );
const nested = section('66-33', ['<p>A</p>', section('50-50', ['B', 'C'], { title: 'Inner' })]);

// The name "constructor" exists on every plain object, so it checks that the lookup of grid types
// does not find inherited properties. It counts as one column, which is why A and B become AB.
test.each([
  [
    'framed',
    section('50-50', ['<p>{{user.id}}</p>', ''], { title: 'T', 'on-card': 'true', class: 'own' }),
    undefined,
  ],
  ['nested', nested, undefined],
  ['missing columns', section('33-33-33', ['A']), section('33-33-33', ['A', '', ''])],
  ['surplus columns', section('constructor', ['A', 'B']), section('constructor', ['AB'])],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

test('shows the columns of the grid type, with their widgets', async () => {
  // The unknown type "odd" gives one column. Readers do not get surplus contents merged, so D is
  // shown and E is not.
  const root = await renderContent(nested + section('odd', ['D', 'E']));
  const columns = [...root.querySelectorAll('.ui-commons__section__column')];
  // Columns come in document order: the outer second column includes the text of the whole inner
  // section, whose own columns B and C follow.
  expect(columns.map(column => column.textContent)).toEqual(['A', 'InnerBC', 'B', 'C', 'D']);
  expect(root.querySelector('[contenteditable]')).toBeNull();
});

test('loads pictures in its columns', async () => {
  // jsdom does not load pictures by default, so this class reports success itself. The microtask
  // leaves time to assign onload after src.
  class LoadedImage {
    onload?: () => void;
    set src(_: string) {
      queueMicrotask(() => this.onload?.());
    }
  }
  vi.stubGlobal('Image', LoadedImage);
  const root = await renderContent(
    section('50-50', ['A', '<img class="optimized" data-original-src="/a.jpg">']),
  );
  await vi.waitFor(() => expect(root.querySelector('img')?.getAttribute('src')).toBe('/a.jpg'));
  vi.unstubAllGlobals();
});

test('a grid type with fewer columns moves the others into the last one', async () => {
  const root = await renderContent(section('33-33-33', ['A', 'B', 'C']), { isEditor: true });
  // The rendered markup still has three columns while the values already name the new type, as
  // after a change in the dialog.
  expect(new Section().getCode({ columnGridType: '50-50' }, root.innerHTML)).toBe(
    section('50-50', ['A', 'BC']),
  );
});
