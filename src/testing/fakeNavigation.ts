/** A mock of `NavigationMgr`. To test routing itself, see `testNavigation.ts`. */
import { type Mocked, vi } from 'vitest';

type Navigation = typeof NavigationMgr;

/** All other members are mock functions. */
export function fakeNavigation(members: Partial<Navigation> = {}): Mocked<Navigation> {
  const given: Partial<Navigation> = {
    hasMenu: false,
    hasToolbar: false,
    hasSidebar: false,
    useHistory: false,
    pageHeaderContainer: document.createElement('div'),
    getAllOverlays: vi.fn(() => []),
    on: vi.fn(() => () => undefined),
    ...members,
  };
  const navigation = new Proxy(given as Record<PropertyKey, unknown>, {
    get(target, name) {
      // With a `then` it would be treated as a promise.
      if (typeof name === 'string' && name !== 'then' && !(name in target)) target[name] = vi.fn();
      return target[name];
    },
  }) as unknown as Mocked<Navigation>;
  globalThis.NavigationMgr = navigation;
  return navigation;
}
