/** The settings and what the app is. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const SettingsPage = new EmptyPage('settings', 'settings.title');
