/**
 * `we.i18n`: the app's texts in the language of the device, and server content in the language of the user.
 * The app starts once its texts are loaded.
 */
import { App } from '../../app/App';
import { Deferred } from '../../app/Deferred';
import { zura } from '../../app/zura';
import type { Locale } from '../../server/records';
import { LocalStore } from '../storage/LocalStore';
import {
  _getLanguages,
  _setLanguages,
  chooseClientLocale,
  current,
  deviceLocale,
  findUserLanguage,
  getBranchDefaultLanguage,
  getBranchDefaultLocale,
  getBranchLanguages,
  getBranchLocales,
  getClientLanguage,
  getClientLanguages,
  getClientLocales,
  getLanguage,
  getLocaleFromKey,
  refreshUserLanguage,
  setBranchLanguages,
} from './currentLanguages';
import { setDateLocale } from './dateLocale';
import { getEmailLanguages, getEmailLocale } from './emailLanguages';
import { _getErrorSuffix, _getErrorType, getErrorMarkup, getErrorMessage } from './errorMessage';
import { languages, normalizeLanguageKey } from './languages';
import {
  _extractContentLocalizations,
  _getContentLocalization,
  getClientContent,
  getContent,
  getPreferredContentLocale,
} from './localizedContent';
import { informalTextsKey } from './textBundles';
import { find, get, getMarkup, loadTexts, readDevMode, set, setDevMode } from './texts';
import './date';

export { _getLanguages, _setLanguages };

let locales: Locale[] = Object.values(languages).map(({ locale }) => locale);

/** Saves the language chosen by the user; content and e-mails then use it on all devices. */
function updateLanguage(locale: Locale) {
  const language = getLanguage(locale);
  if (!we.authMgr.getUser() || !language) return;
  we._localeChangedByUser = true;
  return we.api.updateUserConfig({ locale: language.locale });
}

/** Saves the current language for a user who has never chosen one. */
function checkLocaleAfterLoad() {
  refreshUserLanguage();
  const user = we.authMgr.getUser();
  if (!user || !we.authMgr.hasCredentials()) return;
  const stored = user.config?.locale;
  if (stored && normalizeLanguageKey(stored) === current.lang) return;
  const locale = getLocaleFromKey(current.lang);
  we.api.updateUserConfig({ locale }).done(() => void we.api.discover());
}

export const i18n = {
  get,
  find,
  getMarkup,
  set,
  setDevMode,
  getLanguage,
  getLanguages: () => languages,
  getLocales: () => locales,
  getClientLanguage,
  getClientLanguages,
  getClientLocales,
  getBranchLanguages,
  getBranchLocales,
  getBranchDefaultLanguage,
  getBranchDefaultLocale,
  getLocaleFromKey,
  convertLocaleToISO: (locale: Locale) => locale.replaceAll('_', '-'),
  getEmailLocale,
  getEmailLanguages,
  updateLanguage,
  needsLanguageUpdate: () => current.lang !== findUserLanguage(),
  checkLocaleAfterLoad,
  useDateLocale: setDateLocale,
  getContent,
  getClientContent,
  getPreferredContentLocale,
  _extractContentLocalizations,
  _getContentLocalization,
  getErrorMessage,
  getErrorMarkup,
  _getErrorType,
  _getErrorSuffix,
};

function frontEndFolder(): string {
  if (we.authMgr.isControlPanel()) return 'control/';
  if (we.authMgr.isPrivilegedArea()) return 'admin/';
  return we.authMgr.isAccessPage() ? 'access/' : '';
}

function bundleLocale(clientLocale: Locale): Locale {
  const isInformal =
    App.getWhitelabelOption('useInformalLanguage') && (we.authMgr.isClient() || we.authMgr.isAccessPage());
  return isInformal && clientLocale === 'de_DE' ? 'de_DE_informal' : clientLocale;
}

/** Fills in what comes from the loaded texts: the languages' names and the app's title. */
function nameLanguagesAndApp() {
  const nameOf = (locale: Locale) => get(`language.${locale}.localized`, null, locale);
  for (const language of Object.values(languages)) language.localizedName = nameOf(language.locale);
  locales = locales
    .map(locale => ({ locale, name: nameOf(locale) }))
    .sort(byName)
    .map(({ locale }) => locale);

  const title = getClientContent(App.title);
  if (!title) return;
  set('app.title', title);
  if (!we.authMgr.isClient()) return;
  for (const name of ['application-name', 'apple-mobile-web-app-title']) {
    const meta = document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`);
    if (meta && meta.content !== title) meta.content = title;
  }
}

const byName = (a: { name: string }, b: { name: string }) => (a.name < b.name ? -1 : Number(a.name > b.name));

let languageOwner: string | undefined;

/** A page that is open stays in one language, also if its user chooses another one in a second tab. */
function takeUserLanguage() {
  const id = we.authMgr.getUser()?.id;
  if (id && id === languageOwner && globalThis.NavigationMgr?.page) return;
  languageOwner = id;
  refreshUserLanguage();
}

function initialize() {
  const ready = new Deferred();
  const { authMgr } = we;
  readDevMode();
  const branchConfig = authMgr.getBranchConfig();
  if (branchConfig) setBranchLanguages(branchConfig);
  authMgr.on('branchLocalesChanged', setBranchLanguages);
  takeUserLanguage();
  authMgr.on('userLocaleChanged', takeUserLanguage);

  const clientLocale = chooseClientLocale();
  LocalStore.setItem(informalTextsKey, App.getWhitelabelOption('useInformalLanguage') || null, true);
  let dateLocale: Promise<void> | undefined;
  if (authMgr.isClient()) {
    const { clientLang } = current;
    const device = navigator.language;
    const isDeviceOffered = normalizeLanguageKey(deviceLocale()) in getClientLanguages();
    dateLocale = setDateLocale(clientLang === 'no' ? 'nb' : clientLang, ...(isDeviceOffered ? [device] : []));
  }

  // The first posts may be there already, and their dates are formatted only once.
  Promise.all([loadTexts(frontEndFolder(), bundleLocale(clientLocale)), dateLocale])
    .then(([locale]) => {
      // Screen readers choose their voice by it, so it must be the language of the texts that were loaded.
      document.documentElement.lang = locale.split('_')[0];
      ready.resolve();
      nameLanguagesAndApp();
    })
    // Passed to the page's error handler; the app starts anyway.
    .catch(error => reportError(error));
  return ready;
}

declare global {
  interface We {
    i18n: typeof i18n;
    /** Set when the user has just chosen another language. */
    _localeChangedByUser?: boolean;
  }
}
zura.initialize(initialize);
zura.setModule('we.i18n', i18n, true);
export default i18n;
