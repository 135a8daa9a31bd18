/** The notification centre on a phone. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const NotificationsPage = new EmptyPage('notifications', 'notifications.title');
