/** Loads the notification bell for phone menus. It is hidden until a menu opens, so it waits for the first content. */
import { afterFirstContent } from '../firstContent';

export async function loadBell() {
  await afterFirstContent();
  return import('~/user/notifications/NotificationBell');
}
