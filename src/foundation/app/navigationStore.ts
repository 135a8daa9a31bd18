/** The "navigation" store: how components and independently built bundles navigate without knowing the manager. */
import { AdapterStore, adapterStore, withWindow } from './adapterStore';
import type { NavigationOptions, StackEntry } from './navigationGlobals';

export interface NavigationAdapter {
  /** The path of the current page, with a leading slash. */
  getCurrentURL(): string;
  goTo(url: string, data?: NavigationOptions): void;
  /** Adds a page to the stack or removes it. */
  pushToHistory?(page: StackEntry): void;
  removeFromHistory?(page: StackEntry): void;
}

const ignore = () => undefined;

const createDefault = (): NavigationAdapter => ({
  getCurrentURL: () => withWindow(({ window }) => window.location.pathname) ?? '/',
  goTo: (url, data) => withWindow(({ window }) => window.history.pushState(data, '', url)),
  pushToHistory: ignore,
  removeFromHistory: ignore,
});

export const navigationStore = adapterStore<NavigationAdapter>(
  'navigation',
  () => new AdapterStore(createDefault()),
);
export const setNavigation = (adapter: NavigationAdapter) => navigationStore.set(adapter);
