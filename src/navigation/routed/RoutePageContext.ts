/**
 * Connects a route with the page that displays it: the route reads the page's state and sets its title, classes and
 * identity.
 */
import { createContext, type RefObject, useContext, useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { classNames } from '~/ui/util/classNames';
import type { RouteParameters } from './matchRoute';

export interface PageIdentity {
  id?: string;
  menuItemID?: string;
  channelID?: string;
  /** The route sets the focus itself, so the router must not. */
  scrollToComments?: boolean;
}
export type AttributeValue = string | number | boolean | null | undefined;

export interface RoutePage {
  /** Container of the route's header on desktops. */
  header?: HTMLElement | null;
  /** The query string with which the page was opened. */
  locationSearch?: string;
  /** The anchor to scroll to when the content is rendered. */
  locationHash?: string;
  isOverlay: boolean;
  /** Whether this is the branch's home page. Valid only after `usePageIdentity`. */
  readonly isMainPage: boolean;
  setTitle(title: string): void;
  /** Replaces all classes set by routes before. */
  setClassName(classNames: string[]): void;
  setAttribute(name: string, value: AttributeValue): void;
  setPageProperty<K extends keyof PageIdentity>(name: K, value: PageIdentity[K]): void;
  refreshRef: RefObject<{ refresh(): unknown } | null>;
  /** Phones only: shows another path in the same page. */
  pushHistoryEntry?(path: string): void;
}

export const RoutePageContext = createContext<RoutePage | null>(null);

export function useRoutePage(): RoutePage {
  const page = useContext(RoutePageContext);
  if (!page) throw new Error('Routes can only be rendered inside a routed page.');
  return page;
}

interface RouteLocation {
  path: string;
  parameters: RouteParameters;
}
export const RouteLocationContext = createContext<RouteLocation>({ path: '', parameters: {} });
export const useRouteLocation = () => useContext(RouteLocationContext);

/**
 * Sets the classes of the page's element. Pass `isShown = false` while another view, such as "not found", sets them.
 */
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

/** Set during rendering, not in an effect, because the header rendered below reads `isMainPage`. */
export function usePageIdentity(identity: PageIdentity) {
  const { setPageProperty } = useRoutePage();
  for (const [name, value] of Object.entries(identity)) setPageProperty(name as keyof PageIdentity, value);
}

/** Registers the function that reloads the page. */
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
