/** Page ids, limits and request lists that the search views share. */
import { App } from '~/foundation/app/App';
import type { SearchRequest, SearchType } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';

export const ThumbnailShape = { RECTANGLE: 'thumbnail-rectangle', ROUND: 'thumbnail-round' } as const;

/**
 * Sets the size of every request below except the default view's users. The store's test expects
 * 31 in a request and has to change with it.
 */
const SEARCH_LIMIT = 31;

/**
 * `App.isMobile` is read once, when the module loads, so the user limit of 5 or 11 stays fixed
 * afterwards.
 */
export const SearchConstants = {
  ThumbnailShape,
  DEFAULT_RESULT_ICON: IconChar.search,
  MOBILE_SEARCH_PAGE_ID: 'search-page-mobile',
  SEARCH_RESULTS_PAGE_ID: 'search-results',
  SEARCH_LIMIT,
  APPS_LIMIT: SEARCH_LIMIT,
  INSTALLATIONS_LIMIT: SEARCH_LIMIT,
  POSTS_LIMIT: SEARCH_LIMIT,
  USERS_LIMIT: SEARCH_LIMIT,
  TOP_RESULTS_LIMIT: SEARCH_LIMIT,
  DEFAULT_VIEW_CONTENT_LIMIT: SEARCH_LIMIT,
  DEFAULT_VIEW_USERS_LIMIT: App.isMobile ? 5 : 11,
  USERS_TAB_INDEX: 3,
  ALL_TAB_USERS_COUNT: 3,
} as const;

/**
 * Both types go into one request, so their entries share one result and one limit. The store keys
 * it as "content&launchpadApp", which keeps it apart from the request for "launchpadApp" alone.
 */
export const TOP_RESULT_TYPES: SearchType[] = ['content', 'launchpadApp'];

/**
 * `SearchMultiClient` returns the results in this order: content first, users second.
 */
export const DEFAULT_VIEW_REQUESTS: SearchRequest[] = [
  { types: TOP_RESULT_TYPES, limit: SearchConstants.DEFAULT_VIEW_CONTENT_LIMIT },
  { types: ['user'], limit: SearchConstants.DEFAULT_VIEW_USERS_LIMIT },
];

/** The order matters: `useSearch` assigns the results by index. `include` applies to the posts. */
export const getTabsRequests = (include?: SearchRequest['include']): SearchRequest[] => [
  { types: ['launchpadApp'], limit: SearchConstants.APPS_LIMIT },
  { types: ['installation'], limit: SearchConstants.INSTALLATIONS_LIMIT },
  { types: ['post'], limit: SearchConstants.POSTS_LIMIT, ...(include && { include }) },
  { types: ['user'], limit: SearchConstants.USERS_LIMIT },
  { types: TOP_RESULT_TYPES, limit: SearchConstants.TOP_RESULTS_LIMIT },
];
