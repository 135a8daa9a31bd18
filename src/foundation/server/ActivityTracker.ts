/** Reports how the app is used. Callers do not wait for these reports, and failures are ignored. */

import { sendUsageEvent } from './api/usage';
import type { UsageEvent } from './records';

const EVENTS = {
  OPEN_APP: 'open app',
  ERROR: 'client error',
  SHOW_ARTICLE: 'show article',
  SHARE_ARTICLE: 'share article',
  RECOMMEND: 'recommend app',
  DELETE_ACCOUNT: 'delete account',
  NOTIFICATION_CENTER_VIEWED: 'view notification center',
  NOTIFICATIONS_SETTINGS_UPDATED: 'update notification settings',
  CREATE_ARTICLE_CLIENT: 'create article (client)',
  EDIT_ARTICLE_CLIENT: 'edit article (client)',
  EDIT_PAGE_CLIENT: 'edit page (client)',
  EDIT_PLUGIN_CLIENT: 'edit plugin (client)',
  OPEN_SEARCH_RESULT: 'open search result',
  OPEN_SEARCH_RESULTS_PAGE: 'open search results page',
  SEARCH_BAR_TYPED: 'type in search bar',
  SEARCH_SORTING_APPLIED: 'apply search sorting',
  SEARCH_FILTER_APPLIED: 'apply search filter',
} as const;
export type Activity = (typeof EVENTS)[keyof typeof EVENTS];

export const ActivityTracker = {
  EVENTS,

  trackActivity(event: Activity, properties: UsageEvent['properties']) {
    sendUsageEvent(event, properties);
  },

  /** `previousPage` is the id of the page shown before. */
  trackPageView(path: string[], previousPage?: string | null) {
    sendUsageEvent('page view', { path, previousPage: previousPage ?? undefined });
  },
};
