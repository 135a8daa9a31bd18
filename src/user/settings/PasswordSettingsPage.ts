/** Sets a new password. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const passwordSettingsPage = new EmptyPage('settings-password', 'settings-password.title', true);
