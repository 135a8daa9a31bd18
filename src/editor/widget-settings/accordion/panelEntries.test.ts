// @vitest-environment jsdom

import { expect, test } from 'vitest';
import { markup } from '~/foundation/app/markup';
import { fromPanelEntries, toPanelEntries } from './panelEntries';

// Converts two stored titles to entries and back, editing one in between.
test('titles are edited as text, and keep their formatting if unchanged', () => {
  const entries = toPanelEntries([
    { title: markup`<b>R&amp;D</b>` },
    { title: markup`<br data-mce-bogus="1">` },
  ]);
  expect(entries.map(({ title }) => title)).toEqual(['R&D', '']);
  // Only this title differs from its stored text, so it is encoded as new text.
  entries[1].title = '<img src=x>';
  expect(fromPanelEntries(entries).map(({ title }) => title)).toEqual([
    '<b>R&amp;D</b>',
    '&lt;img src=x&gt;',
  ]);
});
