/** The usage events of the search views. */
import { type Activity, ActivityTracker } from '~/foundation/server/ActivityTracker';

const { EVENTS } = ActivityTracker;

export type SearchEventType = 'keyboard' | 'mouse';

interface SearchEventProperties {
  source: string;
  searchTermLength: number;
  /** The number of selected values by filter key. */
  filtersApplied?: Record<string, number>;
  [name: string]: unknown;
}

const plainEvents: Activity[] = [
  EVENTS.OPEN_SEARCH_RESULT,
  EVENTS.SEARCH_SORTING_APPLIED,
  EVENTS.OPEN_SEARCH_RESULTS_PAGE,
  EVENTS.SEARCH_BAR_TYPED,
];

function trackActivity(event: Activity, { filtersApplied, ...properties }: SearchEventProperties) {
  if (event === EVENTS.SEARCH_FILTER_APPLIED)
    ActivityTracker.trackActivity(event, {
      type: 'search',
      ...properties,
      filters: JSON.stringify(filtersApplied),
    });
  else if (plainEvents.includes(event))
    ActivityTracker.trackActivity(event, { type: 'search', ...properties });
}

export const useSearchTracking = () => ({ trackActivity });

export const getSearchEventType = (type: string): SearchEventType =>
  type === 'keypress' || type === 'keydown' ? 'keyboard' : 'mouse';

/** The `source` of the events of all result views. */
export const RESULTS_PAGE_SOURCE = 'MainSearchResultsPage';
