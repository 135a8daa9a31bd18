/** Renders the route that matches a path. */
import { useMemo } from 'react';
import { RouteLocationContext } from './RoutePageContext';
import { findRoute } from './routes';

/**
 * The two memos keep the location object identical until the path changes, so context consumers
 * are not re-rendered for nothing. A route without a Component renders nothing.
 */
export function PageRoutes({ path }: { path: string }) {
  const { route, parameters } = useMemo(() => findRoute(path), [path]);
  const location = useMemo(() => ({ path, parameters }), [path, parameters]);
  const { Component } = route;
  return <RouteLocationContext value={location}>{Component && <Component />}</RouteLocationContext>;
}
