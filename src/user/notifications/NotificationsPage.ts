/** The notification centre on a phone. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const NotificationsPage = new EmptyPage('notifications', 'notifications.title');
