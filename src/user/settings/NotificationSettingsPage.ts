/** Chooses what the user is told about, and how. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const notificationSettingsPage = new EmptyPage(
  'settings-notifications',
  'settings.notifications.title',
);
