/** Constants shared by the notification centre's store, list, bell and page. */
import { IconChar } from '~/ui/icons/IconChar';

/**
 * Holds plain values without logic, so that class names, the route and limits stay the same
 * wherever they are used.
 */
export const NOTIFICATION_BELL_ICON = IconChar.ring;
export const NOTIFICATIONS_PAGE_ID = 'notifications';
export const NOTIFICATIONS_ROUTE = '/notifications';

export const INBOX_CLASS_NAME = 'notifications__inbox';
export const ENTRY_CLASS_NAME = 'notifications__entry';
export const UNSEEN_COUNT_CLASS_NAME = 'notifications__unseen-count';

export const LIVE_UPDATE_INTERVAL_MS = 30_000;
export const RELATIVE_TIME_REFRESH_MS = 15_000;
export const RELATIVE_TIME_MAX_AGE_MS = 3_600_000;
export const MAX_UNSEEN_BADGE_COUNT = 9;
/**
 * In pixels. Stands in for a row's height until the row has been measured.
 */
export const ENTRY_ROW_HEIGHT = 90;
