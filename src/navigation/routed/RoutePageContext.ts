/** What a route knows of the page that shows it, and how it tells the page what it is. */
import { createContext, type RefObject, useContext, useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { classNames } from '~/ui/util/classNames';
import type { RouteParameters } from './matchRoute';

export interface PageIdentity {
  id?: string;
  menuItemID?: string;
  channelID?: string;
  /** The route places the focus itself; the navigation leaves it there. */
  scrollToComments?: boolean;
}
export type AttributeValue = string | number | boolean | null | undefined;

export interface RoutePage {
  /** Takes the route's header on a desktop. */
  header?: HTMLElement | null;
  /** The query with which the page was opened. */
  locationSearch?: string;
  isOverlay: boolean;
  /** The route shows the branch's home. Holds once the route has said who it is. */
  readonly isMainPage: boolean;
  setTitle(title: string): void;
  /** Takes the place of all classes that a route has set before. */
  setClassName(classNames: string[]): void;
  setAttribute(name: string, value: AttributeValue): void;
  setPageProperty<K extends keyof PageIdentity>(name: K, value: PageIdentity[K]): void;
  refreshRef: RefObject<{ refresh(): unknown } | null>;
  /** On a phone: shows another path in the same page. */
  pushHistoryEntry?(path: string): void;
}

export const RoutePageContext = createContext<RoutePage | null>(null);

export function useRoutePage(): RoutePage {
  const page = useContext(RoutePageContext);
  if (!page) throw new Error('Routes only live inside a routed page.');
  return page;
}

interface RouteLocation {
  path: string;
  parameters: RouteParameters;
}
export const RouteLocationContext = createContext<RouteLocation>({ path: '', parameters: {} });
export const useRouteLocation = () => useContext(RouteLocationContext);

/** While `isShown` is false, as with the view for what was not found, the classes are somebody else's. */
export function usePageClasses(classes: (string | false | undefined)[], isShown = true) {
  const { setClassName } = useRoutePage();
  const names = classNames(...classes);
  useLayoutEffect(() => {
    if (isShown) setClassName(names ? names.split(' ') : []);
  }, [names, isShown, setClassName]);
}

export function usePageAttributes(attributes: Record<`data-${string}`, AttributeValue>) {
  const { setAttribute } = useRoutePage();
  useLayoutEffect(() => {
    for (const [name, value] of Object.entries(attributes)) setAttribute(name, value);
  });
}

/** At once, not after the rendering: the header below asks whether this is the home page. */
export function usePageIdentity(identity: PageIdentity) {
  const { setPageProperty } = useRoutePage();
  for (const [name, value] of Object.entries(identity)) setPageProperty(name as keyof PageIdentity, value);
}

/** What the app calls when the page is to load again. */
export function usePageRefresh(refresh: () => unknown) {
  const { refreshRef } = useRoutePage();
  const refreshNow = useEffectEvent(refresh);
  useEffect(() => {
    const handle = { refresh: () => refreshNow() };
    refreshRef.current = handle;
    return () => {
      if (refreshRef.current === handle) refreshRef.current = null;
    };
  }, [refreshRef]);
}
