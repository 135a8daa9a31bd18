/** The user's account. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const AccountSettingsPage = new EmptyPage('settings-account', 'settings.account.title', true);
