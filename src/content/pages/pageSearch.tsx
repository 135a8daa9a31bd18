/** Highlights the search term in pages that were opened from the search results. */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { getQueryParam } from '~/foundation/state/links/queryParams';
import { useRoutePage } from '~/navigation/routed/RoutePageContext';
import type { OnPageSearchProps } from '~/search/OnPageSearch';
import { lazyComponent } from '~/ui/lazyComponent';
import uiUtil from '~/ui/util/ui';

const OnPageSearch = lazyComponent(async () => (await import('~/search/OnPageSearch')).OnPageSearch);

/** On phones the query is in the navigation data, on desktops in the browser's URL. */
export function useSearchTerm(): string {
  const { locationSearch } = useRoutePage();
  // The photo viewer's URL has no query, so it is read only once.
  const [search, setSearch] = useState(() => locationSearch ?? (App.isMobile ? '' : location.search));
  useEffect(() => NavigationMgr.on('queryupdate', query => setSearch(query ?? '')), []);
  return getQueryParam('search', search) ?? '';
}

export function usePageSearch() {
  const searchTerm = useSearchTerm();
  const [isRendered, setIsRendered] = useState(false);
  const [pageRoot, setPageRoot] = useState<HTMLElement | null>(null);
  const isShown = isRendered && FlagMgr.has(FeatureFlag.ON_PAGE_SEARCH);
  return { searchTerm, pageRoot, setPageRoot, setIsRendered, isShown };
}

export function OnPageSearchHost(props: OnPageSearchProps) {
  const search = <OnPageSearch {...props} />;
  return App.isMobile ? search : createPortal(search, uiUtil.wrapperEl);
}
