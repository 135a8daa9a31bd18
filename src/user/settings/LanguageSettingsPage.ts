/** Chooses the language. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export const LanguageSettingsPage = new EmptyPage('settings-language', 'settings.language.title', true);
