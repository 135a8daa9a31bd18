// @vitest-environment jsdom
import { use } from 'react';
import { expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import { render, setUpApp } from '~/testing';
import { MobileSearchTabs } from './MobileSearchTabs';
import { MobileSearch } from './mobileContexts';

/**
 * Starts from the context's default value and replaces only the users and both queries. These must
 * be equal, or the tabs would show the loader.
 */
function Results({ userCount }: { userCount: number }) {
  const search = use(MobileSearch);
  const entries = Array.from({ length: userCount }, (_, index) => ({
    id: `u${index}`,
    type: 'user' as const,
    title: 'Ada',
    link: '/profile/u',
  }));
  const data = { ...search.data, users: { entries, total: userCount } };
  return (
    <MobileSearch value={{ ...search, query: 'a', prevQuery: 'a', data }}>
      <MobileSearchTabs />
    </MobileSearch>
  );
}

// With 4 users one is left out, so the link appears; with 3 none is. In public mode the users tab
// is gone, and with it the link that would lead there.
test.each([
  { userCount: 4, isPublic: false, tabs: 5, hasLink: true },
  { userCount: 3, isPublic: false, tabs: 5, hasLink: false },
  { userCount: 4, isPublic: true, tabs: 4, hasLink: false },
])('links to all users only if there are more than shown: %j', ({ userCount, isPublic, tabs, hasLink }) => {
  setUpApp({ device: 'phone' });
  // Mocked before rendering, as the tabs read the getter while they render.
  vi.spyOn(App, 'isPublic', 'get').mockReturnValue(isPublic);
  const view = render(<Results userCount={userCount} />);
  // The top results are empty, so these three rows are all users.
  expect(view.querySelectorAll('.search-result-item')).toHaveLength(3);
  expect(view.querySelectorAll('[role=tab]')).toHaveLength(tabs);
  expect(view.textContent.includes('View all users results')).toBe(hasLink);
});
