/** Sets a new password. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const passwordSettingsPage = new EmptyPage('settings-password', 'settings-password.title', true);
