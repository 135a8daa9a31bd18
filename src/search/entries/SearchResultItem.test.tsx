// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { SearchEntry } from '~/foundation/server/records';
import { render, setUpApp } from '~/testing';
import { UserEntry } from '../tabs/UserEntry';
import { getSearchEntrySpecification } from './getSearchEntrySpecification';
import { ResultRows } from './ResultRows';

function renderRow(entry: Partial<SearchEntry>) {
  const entries: SearchEntry[] = [
    { id: 'e1', type: 'post', title: 'Title', link: '/content/page/1', ...entry },
  ];
  // JSX decodes the attribute once, so the row receives "R&amp;D", a term that is still escaped.
  // The address expected below, with "R%26D", shows that it is unescaped before it is encoded. The
  // fixed total index of 4 differs from the row's own index of 0, so the two cannot be confused in
  // the tracking.
  const container = render(
    <ResultRows data={{ entries }} searchTerm="R&amp;amp;D" getTotalIndex={() => 4} />,
  );
  return container.querySelector<HTMLElement>('.search-result-item')!;
}

/**
 * React listens at the root of the tree, so an event that does not bubble would never reach the
 * row's handler.
 */
const press = (element: Element, key: string) =>
  element.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));

test('removes scripts from an entry', () => {
  setUpApp();
  const markup = 'A &amp; <img src=x onerror=alert(1)><b>B</b>';
  // Browsers ignore a line break inside a URL, so this link would still be read as a script.
  const row = renderRow({ title: markup, content: markup, link: 'java\nscript:alert(1)' });
  expect(row.querySelector('[href], img, b')).toBeNull();
  // The entity is decoded and the tags are gone, but the text inside them stays.
  expect(row.querySelector('#aria-e1')?.textContent).toBe('A & B');
});

test('colleagues are no links if the branch has no profiles', () => {
  const { navigation } = setUpApp();
  const option = vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true);
  const ada: SearchEntry = { id: 'e1', type: 'user', title: 'Ada', link: '/profile/ada' };
  const card = { result: ada, searchTerm: '', source: '', categoryIndex: 0, totalIndex: 0, sortType: '' };
  const container = render(
    <UserEntry {...card} searchEntrySpecification={getSearchEntrySpecification('user')} />,
  );
  // Covers the general row and the card of the users tab. `querySelector` looks only at
  // descendants, so the row itself needs `matches`.
  for (const row of [renderRow(ada), container.querySelector('.search-result-item')!]) {
    press(row, 'Enter');
    expect([row.matches('[href]'), row.querySelector('[href]')]).toEqual([false, null]);
  }
  expect(navigation.goTo).not.toHaveBeenCalled();
  // The spy sits on the shared `App` and would otherwise affect the tests that follow.
  option.mockRestore();
});

// The term is added to the address only if the type is "installation" and the flag is on. The
// first two cases each lack one of these.
test.each([
  ['post', [FeatureFlag.ON_PAGE_SEARCH], '/content/page/1'],
  ['installation', [], '/content/page/1'],
  ['installation', [FeatureFlag.ON_PAGE_SEARCH], '/content/page/1?search=R%26D'],
] as const)('Enter opens and tracks a result once (%s, %j)', (type, flags, path) => {
  const { navigation } = setUpApp({ flags: [...flags] });
  // Spying again on a method that is already replaced returns the same mock, so the calls of the
  // previous case have to be cleared.
  const track = vi.spyOn(ActivityTracker, 'trackActivity').mockReset().mockReturnValue();
  const row = renderRow({ type });
  // Space must do nothing. If it opened the result too, there would be two calls instead of one.
  press(row, ' ');
  press(row, 'Enter');
  expect(navigation.goTo).toHaveBeenCalledExactlyOnceWith(path);
  expect(track).toHaveBeenCalledExactlyOnceWith(
    'open search result',
    expect.objectContaining({ type: 'search', eventType: 'keyboard', searchResultPositionInTotal: 4 }),
  );
});
