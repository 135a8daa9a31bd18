/** Provides the context of a route: its page and its path. */
import { useMemo, useState } from 'react';
import { App } from '~/foundation/app/App';
import uiUtil from '~/ui/util/ui';
import { PageRoutes } from './PageRoutes';
import type { RoutedPage } from './RoutedPage';
import { RoutePageContext } from './RoutePageContext';
import { loadRoute } from './routes';

export function RoutesWithRouter({ page }: { page: RoutedPage }) {
  // Kept in state, because the browser may already show the URL of the next page.
  const [path, setPath] = useState(page.url);
  const routePage = useMemo(() => {
    const pushHistoryEntry = (next: string) => {
      NavigationMgr.askedAt = Date.now();
      void loadRoute(next).then(() => setPath(next), uiUtil.defaultOnError);
    };
    return page.describe(App.isMobile ? pushHistoryEntry : undefined);
  }, [page]);

  return (
    <RoutePageContext value={routePage}>
      <PageRoutes path={path} />
    </RoutePageContext>
  );
}
