/** Renders routes in unit tests, with a mocked page. */
import { vi } from 'vitest';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { ActionTypes } from '~/foundation/state/store/actionTypes';
import { flush } from '~/foundation/state/store/menu';
import { queryClient } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { AppProviders } from '~/ui/AppProviders';
import { PageRoutes } from './PageRoutes';
import { type RoutePage, RoutePageContext } from './RoutePageContext';
import { loadRoute } from './routes';

/**
 * `showRoute` loads a route's code and mounts it into `container`, inside the app's providers and
 * with `routePage` as its page. The container, the header and the title mock are shared by the
 * tests of a module, so `resetRoute` has to run between tests that must not see each other's title
 * or cached records.
 */
export const container = document.createElement('div');
export const header = document.createElement('div');
const setTitle = vi.fn();

export const routePage: RoutePage = {
  header,
  isOverlay: false,
  isMainPage: false,
  setTitle,
  setClassName: () => undefined,
  setAttribute: () => undefined,
  setPageProperty: () => undefined,
  refreshRef: { current: null },
};
/**
 * Undefined if no title was set since the last reset.
 */
export const getTitle = (): string | undefined => setTitle.mock.lastCall?.[0];

export async function showRoute(path: string) {
  // Keeps a function that a test has set before.
  we.getHomeLink ??= () => '/home';
  // Must finish before mounting, so that the route's component is there for the first render.
  await loadRoute(path);
  mount(
    container,
    <AppProviders>
      <RoutePageContext value={routePage}>
        <PageRoutes path={path} />
      </RoutePageContext>
    </AppProviders>,
  );
}

/** Unmounts the route and clears all caches. */
export function resetRoute() {
  unmount(container);
  setTitle.mockClear();
  queryClient.clear();
  store.dispatch(flush());
  store.dispatch({ type: ActionTypes.INSTALLATION_FLUSH });
}
