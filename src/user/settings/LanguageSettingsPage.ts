/** Chooses the language. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const LanguageSettingsPage = new EmptyPage('settings-language', 'settings.language.title', true);
