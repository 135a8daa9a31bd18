// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { createTranslator } from '~/editor/widget-settings/common/messages';
import { setMarkup } from '../../app/markup';
import type { AppOptions, BranchConfig, User } from '../../server/records';
// Loaded beforehand, so that no test has to wait for them.
import './date';
import './emailLanguages';
import './errorMessage';
import './localizedContent';

/**
 * Checks the i18n module as a whole, from the device's language to the finished text. Each test
 * calls `start`, which loads the modules afresh against a fake `navigator`, `fetch` and
 * `we.authMgr`, and returns the module with the recorded requests and event listeners. Tests then
 * read texts or call a listener to imitate a change while the page is open. The stubbed globals
 * are undone before each test, but `we`, the document and its URL are shared, so a test that
 * changes the URL has to restore it.
 */
type I18nModule = typeof import('.');
type Start = {
  device?: string;
  component?: We['component'];
  user?: Partial<User>;
  branch?: Partial<BranchConfig>;
  options?: AppOptions;
  /**
   * Texts by bundle name, which is the requested path without `/src/` and `.json`.
   */
  bundles?: Record<string, Record<string, string>>;
};

/**
 * `post.meta.draft` has its placeholders in reverse, which shows that they are filled by number
 * and not by position.
 */
const texts = {
  'about.info': 'About {0}',
  'post.meta.draft': '{1} before {0}',
  'error.unknown-error': 'Unknown',
  'error.req-abort-bad-connection': 'No connection',
  'error.api.40003': 'Unreadable picture',
  'error.SSOCanceledException': 'Cancelled',
  'error.InvalidParameterException.accessCode': 'Wrong code',
  'error.TooLargeException.detailed': 'At most {0}, not {1}',
  'error.PasswordException.custom': 'At least {0} of {1} kinds',
};

/** Loads the texts again, like a page opened in the given language. */
async function start({
  device = 'en-US',
  component = 'client',
  user,
  branch,
  options,
  bundles = { 'js/resources/ixa.en_US': texts },
}: Start = {}) {
  // The chosen language and the loaded texts live in module variables, so without this a test
  // would inherit those of the one before. The options are set after it, on the instance that the
  // newly loaded modules will import.
  vi.resetModules();
  (await import('../../app/testConfig')).testConfig.options = options;
  vi.stubGlobal('navigator', { language: device });
  const requests: string[] = [];
  // A bundle that the test does not provide is answered with an HTML page and status 200, so the
  // status alone does not reveal that the texts are missing.
  vi.stubGlobal('fetch', async (url: string) => {
    const name = url.replace(/^\/src\/|\.json$/g, '');
    requests.push(name);
    return bundles[name] ? Response.json(bundles[name]) : new Response('<!DOCTYPE html>');
  });
  const is = (name: string) => () => component === name;
  // Keeps one listener per event, the latest, for tests to call directly.
  const listeners: Record<string, (config: Partial<BranchConfig>) => void> = {};
  Object.assign(we, {
    component,
    authMgr: {
      // Returns the test's own object each time, so a test can change the user after the start.
      getUser: () => user,
      getBranchConfig: () => branch,
      on: (event: string, listener: () => void) => (listeners[event] = listener),
      isClient: is('client'),
      isAccessPage: is('access'),
      isControlPanel: is('control'),
      // The control panel counts as privileged too, which is why the module has to ask for it
      // before it asks for this.
      isPrivilegedArea: () => component === 'admin' || component === 'control',
    },
  });
  // Imported only now, because the start reads `navigator`, `fetch` and `we.authMgr`.
  const module: I18nModule = await import('.');
  // The names are filled in after the texts have loaded and the document's `lang` is set. No
  // bundle here contains them, but the locale serves as default, so the wait still ends.
  await vi.waitFor(() => expect(module.i18n.getLanguage('de_DE')?.localizedName).toBeDefined());
  return { i18n: module.i18n, languages: module._getLanguages(), requests, listeners };
}

beforeEach(() => vi.unstubAllGlobals());

// Covers aliases (`nb`, `ca`), a regional variant with its own texts (`pt_PT`), a key that differs
// from the language code (`hk`) and a language that is not offered (`ga`).
test.each([
  ['nb-NO', 'no_NO', 'no'],
  ['de-AT', 'de_DE', 'de'],
  ['pt-PT', 'pt_PT', 'pt'],
  ['zh-TW', 'zh_HK', 'hk'],
  ['ca-ES', 'es_ES', 'es'],
  ['ga-IE', 'en_US', 'en'],
])('a device in %s loads the texts of %s', async (device, locale, key) => {
  const { languages, requests } = await start({ device, bundles: { [`js/resources/ixa.${locale}`]: texts } });
  expect(languages.clientLang).toBe(key);
  expect(requests).toContain(`js/resources/ixa.${locale}`);
  // Taken from the locale and not from the key: for `hk` it is `zh`.
  expect(document.documentElement.lang).toBe(locale.slice(0, 2));
});

test('shared texts override those of the app, and a language without texts falls back to English', async () => {
  const { i18n, requests } = await start({
    device: 'fr-FR',
    component: 'admin',
    bundles: {
      'admin/js/resources/ixa.en_US': { close: 'own', save: 'own' },
      'js/shared/resources/ixa.fr_FR': { close: 'shared' },
    },
  });
  expect([i18n.get('close'), i18n.get('save')]).toEqual(['shared', 'own']);
  // The app's own texts came from the English bundle, and they decide this even though the shared
  // ones are French.
  expect(document.documentElement.lang).toBe('en');
  // Sorted, as the order of the requests does not matter here. No shared English bundle is among
  // them.
  expect(requests.sort()).toEqual([
    'admin/js/resources/ixa.en_US',
    'admin/js/resources/ixa.fr_FR',
    'js/shared/resources/ixa.fr_FR',
  ]);
});

test('informal German has its own texts, but the same language', async () => {
  const options = { useInformalLanguage: true };
  const { languages, requests } = await start({ device: 'de-DE', options });
  // Only the first two count, since neither bundle exists here and further requests may follow.
  expect(requests.slice(0, 2)).toEqual([
    'js/resources/ixa.de_DE_informal',
    'js/shared/resources/ixa.de_DE_informal',
  ]);
  expect(languages.clientLang).toBe('de');
});

test('texts can have arguments and a default', async () => {
  const { i18n } = await start();
  expect(i18n.get('about.info', 'K-VOR')).toBe('About K-VOR');
  expect(i18n.getMarkup('about.info', "<b>'")).toBe('About &lt;b&gt;&#39;');
  expect(i18n.get('post.meta.draft', ['a', 'b'])).toBe('b before a');
  expect(i18n.get('about.info')).toBe('About {0}');
  // A missing key returns itself unless a default is given, and `null` is a valid default.
  expect([i18n.get('close'), i18n.get('close', null, 'x'), i18n.get('close', null, null)]).toEqual([
    'close',
    'x',
    null,
  ]);
  // Names inherited from `Object.prototype` are not texts. The title is in no bundle; it is set
  // from the app's options once the texts are loaded.
  expect([i18n.find('toString'), i18n.get('app.title')]).toEqual([undefined, 'Trovane']);
  // @ts-expect-error: a key that may come from a record is no markup
  setMarkup(document.createElement('p'), i18n.get(`error.${document.title}`));
});

test('a missing text key does not compile', async () => {
  const { i18n } = await start();
  const kind = document.title;
  const wrongChoice = kind ? 'closed' : 'close';
  // @ts-expect-error
  i18n.get('closed', ['x']);
  // @ts-expect-error
  i18n.getMarkup('closed');
  // @ts-expect-error
  i18n.get(kind === 'a' ? 'close' : 'closed');
  // @ts-expect-error
  i18n.get(wrongChoice);
  // @ts-expect-error: no key matches
  i18n.get(`${kind}.titel`);
  // @ts-expect-error: it could be anything
  i18n.get(kind);
  // @ts-expect-error
  createTranslator({ Close: 'close', Closed: 'closed' });
  // Compiles because some key ends in `.title`. No text is found, so the key comes back.
  expect(i18n.get(`${kind}.title`)).toBe('.title');
});

test('content is shown in the language of the URL, else of the user, else in any', async () => {
  const { i18n } = await start({ user: { config: { flags: [], locale: 'de_DE' } } });
  const content = { de_DE: 'deutsch', en_US: 'english' };
  expect(i18n.getContent(content)).toBe('deutsch');
  expect(i18n.getClientContent(content)).toBe('english');
  // The parameter is read at each call, so no new start is needed. It goes before the user's
  // German.
  window.history.replaceState(null, '', '?language=en');
  expect(i18n.getContent(content)).toBe('english');
  window.history.replaceState(null, '', '?');
  // No preferred language matches, so the first locale in sorted order wins, not the first one
  // listed.
  expect(i18n.getContent({ it_IT: 'b', fr_FR: 'a' })).toBe('a');
  expect([i18n.getContent({}), i18n.getContent(null)]).toEqual([null, null]);
});

test('the preferred content locale is one that the content has, if possible of the branch', async () => {
  const german = {
    device: 'de-DE',
    branch: { availableLocales: ['de_DE', 'fr_FR'], defaultLocale: 'de_DE' },
  };
  const { i18n, listeners } = await start(german);
  expect(i18n.getPreferredContentLocale(['fr_FR', 'de_DE'])).toBe('de_DE');
  // German is not available, so a language of the branch goes before English, although English is
  // listed first.
  expect(i18n.getPreferredContentLocale(['en_US', 'fr_FR'])).toBe('fr_FR');
  // Neither is a language of the branch, so the default of the interface decides.
  expect(i18n.getPreferredContentLocale(['it_IT', 'en_US'])).toBe('en_US');
  expect(i18n.getPreferredContentLocale({ it_IT: {} })).toBe('it_IT');
  expect(i18n.getPreferredContentLocale()).toBe('de_DE');
  // German is no longer offered by the branch, so with no content to choose from its default
  // replaces the user's language.
  listeners.branchLocalesChanged({ availableLocales: ['fr_FR'], defaultLocale: 'fr_FR' });
  expect(i18n.getPreferredContentLocale([])).toBe('fr_FR');
});

test('errors have a text by type, identifier or parameter', async () => {
  const { i18n } = await start({ branch: { passwordPolicy: { minimumLength: 9 } } });
  expect(i18n.getErrorMessage()).toBe('Unknown');
  expect(i18n.getErrorMessage({ type: 'OpenIDCanceledException' })).toBe('Cancelled');
  expect(i18n.getErrorMessage({ type: 'X', identifier: 40003 })).toBe('Unreadable picture');
  expect(i18n.getErrorMessage({ type: 'X', message: 'from the server' })).toBe('from the server');
  // Has neither type nor identifier; it is recognized as a failed chunk load.
  const lostBundle: object = new Error('Loading chunk 7 failed after 3 retries.');
  expect(i18n.getErrorMessage(lostBundle)).toBe('No connection');
  expect(i18n.getErrorMarkup({ type: 'X', message: '<b>&' })).toBe('&lt;b&gt;&amp;');
  expect(
    i18n.getErrorMessage({ type: 'InvalidParameterException', extended: { parameterName: 'accessCode' } }),
  ).toBe('Wrong code');
  // 1048576 and 2097152 bytes, shown as 1.0 MB and 2.0 MB.
  const extended = { limit: 1024 ** 2, supplied: 2 * 1024 ** 2 };
  expect(i18n.getErrorMessage({ type: 'TooLargeException', identifier: 4130071, extended })).toBe(
    'At most 1.0 MB, not 2.0 MB',
  );
  // The length comes from the branch's policy, and the missing complexity becomes 1.
  expect(i18n.getErrorMessage({ type: 'PasswordException', identifier: 40002 })).toBe(
    'At least 9 of 1 kinds',
  );
});

test('dates and times are formatted for the language of the app', async () => {
  // Month 2 is March. Five past midnight tests the hour 0, which is 12 am in English and stays 0
  // elsewhere.
  const march = new Date(2021, 2, 3, 0, 5);
  const written = async (device: string) => {
    await start({ device });
    // Imported after the start, to get the instance that belongs to the language just chosen.
    const { getFormattedDateShort, getFormattedTime } = await import('./date');
    return [getFormattedDateShort(march), getFormattedTime(march), getFormattedTime(march, 13)];
  };
  expect(await written('en-US')).toEqual(['03/03', '12:05 am', '1:05 pm']);
  expect(await written('de-DE')).toEqual(['03.03.', '0:05 Uhr', '13:05 Uhr']);
  expect(await written('zh-CN')).toEqual(['3-3', '0:05', '13:05']);
  const { dayjs } = await import('./dateLocale');
  // Its locale may still be loading, and would replace the next one.
  await vi.waitFor(() => expect(dayjs(march).format('MMMM')).toBe('三月'));
  // The key `no` is passed to the date library as `nb`. The `dayjs` imported before this start
  // must show the new month name too.
  await start({ device: 'nb-NO' });
  await vi.waitFor(() => expect(dayjs(march).format('MMMM')).toBe('mars'));
});

test('an open page keeps its language when its user chooses another one in a second tab', async () => {
  const user = { id: 'u', config: { locale: 'de_DE' } } as User;
  const { i18n, listeners } = await start({ user });
  // Replaces the configuration on the shared user object and then reports the change, as a second
  // tab would cause it.
  const choose = (locale: string) => {
    user.config = { locale } as User['config'];
    listeners.userLocaleChanged({});
    return i18n.getLanguage().key;
  };
  expect(choose('fr_FR')).toBe('fr');
  // From here on a page is open, so the same user's next choice is ignored.
  vi.stubGlobal('NavigationMgr', { page: {} });
  expect(choose('es_ES')).toBe('fr');
  // Another user is not bound to the language of the previous one, even with the page open.
  user.id = 'other';
  expect(choose('es_ES')).toBe('es');
});
