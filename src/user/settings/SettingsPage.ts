/** The settings and what the app is. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const SettingsPage = new EmptyPage('settings', 'settings.title');
