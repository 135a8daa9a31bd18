/** The notification bell for the menus of a phone. Nobody sees it before a menu opens, so its code loads late. */
import { afterFirstContent } from '../firstContent';

export async function loadBell() {
  await afterFirstContent();
  return import('~/user/notifications/NotificationBell');
}
