/** What surrounds the route of a page: theme, query cache, state container, the page itself and its address. */
import { QueryClientProvider } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { Provider } from 'react-redux';
import { App } from '~/foundation/app/App';
import { queryClient as RoutedQueryCache } from '~/foundation/state/store/queryClient';
import { store } from '~/foundation/state/store/store';
import { ThemeProvider } from '~/ui/theme/ThemeProvider';
import uiUtil from '~/ui/util/ui';
import { PageRoutes } from './PageRoutes';
import type { RoutedPage } from './RoutedPage';
import { RoutePageContext } from './RoutePageContext';
import { loadRoute } from './routes';

export function RoutesWithRouter({ page }: { page: RoutedPage }) {
  // The page keeps its address, also while the browser's already names the page that comes next.
  const [path, setPath] = useState(page.url);
  const routePage = useMemo(() => {
    const pushHistoryEntry = (next: string) =>
      void loadRoute(next).then(() => setPath(next), uiUtil.defaultOnError);
    return page.describe(App.isMobile ? pushHistoryEntry : undefined);
  }, [page]);

  return (
    <ThemeProvider>
      <QueryClientProvider client={RoutedQueryCache}>
        <Provider store={store}>
          <RoutePageContext value={routePage}>
            <PageRoutes path={path} />
          </RoutePageContext>
        </Provider>
      </QueryClientProvider>
    </ThemeProvider>
  );
}
