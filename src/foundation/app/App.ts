/** `App` knows the app's local configuration ("app.json") and the platform the app runs on. */
import { type DeviceInfo, NativeBridge } from '../runtime/NativeBridge';
import type { AppConfig, AppOptions, Platform, SsoConfig } from '../server/records';
import { HttpError } from '../server/rest/errors';
import { type Environment, setClientAdapter } from './clientStore';
import { fetchWithRetry } from './fetchWithRetry';
import type {} from './platform';
import { testConfig } from './testConfig';

interface WhitelabelConfig {
  secureCdnURL?: string;
}

/**
 * Getters that go through `appConfig` need a finished `initialize`, or they throw outside tests.
 * Those that read `we` or the document do not depend on the configuration.
 */
export class AppClient {
  deviceInfo: DeviceInfo | null = null;
  private config?: AppConfig;
  private whitelabel?: WhitelabelConfig;
  private publicAreaEnabled = true;

  /**
   * Gives null for a blank file and rejects if the text is not valid JSON; `initialize` turns the
   * two into different errors.
   */
  async fetchConfig(): Promise<AppConfig | null> {
    const response = await fetchWithRetry(NativeBridge.getLocalFilePath('app.json'));
    // Below 500 the text alone decides: an HTML page, for example, fails in `JSON.parse`.
    if (response.status >= 500) throw new HttpError('GET', 'app.json', response.status, '');
    const text = await response.text();
    return text.trim() ? JSON.parse(text) : null;
  }

  /** Reads the configuration and the device information; everything else waits for it. */
  async initialize(): Promise<AppConfig> {
    // Connection, server and parse errors all get the same message; the original error stays
    // available as `cause`.
    let config = await this.fetchConfig().catch(cause => {
      throw new Error('App config could not be loaded.', { cause });
    });
    if (!config || !Object.keys(config).length) throw new Error('App config is empty.');
    // Both slug and system type must match. The replacement happens before the address is trimmed,
    // so a stored configuration gets the same treatment.
    if (config.appSlug === 'trovanetest' && config.system?.type === 'test')
      config = storedTestConfig() ?? config;
    // Paths are appended to it, so a slash at its end would spoil them all. It is also the prefix of stored values, which
    // stay valid if the rest is kept as it is.
    const { system } = config;
    // Removes all slashes at the end, so `host/a//` becomes `host/a`. The loaded object itself is
    // changed.
    if (system?.baseURL) system.baseURL = system.baseURL.replace(/\/+$/, '');
    this.deviceInfo = await NativeBridge.getDeviceInfo();
    // Assigned last: if the device information cannot be read, the client does not count as
    // initialized.
    this.config = config;
    return config;
  }

  /**
   * A loaded configuration wins over the test configuration, even in tests.
   */
  get appConfig(): AppConfig {
    if (this.config) return this.config;
    // The first condition keeps it out of the delivered app.
    if (process.env.NODE_ENV !== 'production' && this.isTestEnvironment) return testConfig;
    throw new Error(
      'App config accessed without prior initialization! Make sure to call App.initialize() before.',
    );
  }

  get version() {
    return we.version;
  }
  get commitHash() {
    return we.commitHash;
  }
  get platform(): Platform {
    return we.platform;
  }
  get browser() {
    return we.browser;
  }
  get os() {
    return we.os;
  }

  get isAndroid() {
    return this.platform === 'android';
  }
  get isIOS() {
    return this.platform === 'ios';
  }
  get isWeb() {
    return this.platform === 'web';
  }
  get isNative() {
    return !!we.native;
  }
  get isMobile() {
    return !!we.mobile;
  }
  get isPublic() {
    return !!we.isPublic;
  }
  get isInSimulationMode() {
    return document.documentElement.classList.contains('simulated');
  }
  get isInPublicSimulationMode() {
    return !!we.publicMode;
  }
  get isCompact() {
    return !!we.compact;
  }
  get isTouchDevice() {
    return !!we.touch;
  }
  get isProduction() {
    return this.appConfig.system.type === 'live';
  }
  /** True only under `npm run dev`. */
  get isDevEnvironment() {
    return process.env.NODE_ENV === 'development';
  }
  get isTestEnvironment() {
    // Goes through `globalThis` because a bare `we` would throw while that global is not defined
    // yet.
    return !!globalThis.we?._test;
  }
  get isWhitelabelApp() {
    return !!this.appConfig.branchSlug;
  }

  get system() {
    return this.appConfig.system;
  }
  get systemSlug(): Environment {
    return this.system.systemSlug;
  }
  get title() {
    return this.appConfig.appTitle;
  }
  get distConfig() {
    return this.appConfig.distConfig;
  }

  /**
   * The token, the restricted platforms and `hasPublicArea` all derive from this getter, so
   * disabling the area switches them off together without touching the configuration.
   */
  get publicArea() {
    return this.publicAreaEnabled ? this.appConfig.publicArea : undefined;
  }
  disablePublicArea() {
    this.publicAreaEnabled = false;
  }
  /**
   * An area without a token counts as none.
   */
  get hasPublicArea() {
    return !!this.publicAreaToken;
  }
  get publicAreaToken() {
    return this.publicArea?.apiToken;
  }
  get publicAreaRestrictedPlatforms() {
    return this.publicArea?.restrictedPlatforms;
  }

  get branchSlug() {
    return this.appConfig.branchSlug;
  }
  get branchSnapshot() {
    return this.appConfig.branchSnapshot;
  }

  get ssoConfig(): { [configKey: string]: SsoConfig } | undefined {
    return this.appConfig.ssoConfig;
  }
  /** An empty value keeps the former configuration. */
  set ssoConfig(config: { [configKey: string]: SsoConfig } | null | undefined) {
    // Writes into the current configuration object, so setting a value before `initialize` throws
    // outside tests.
    if (config) this.appConfig.ssoConfig = config;
  }

  /**
   * Kept apart from the app configuration, so it can be set and read before `initialize`.
   */
  set whitelabelConfig(config: WhitelabelConfig | undefined) {
    this.whitelabel = config;
  }
  get secureCdnURL() {
    return this.whitelabel?.secureCdnURL;
  }

  get hasActiveDirectory() {
    // Only the boolean counts; a text such as "true" does not.
    return this.appConfig.activeDirectory === true;
  }
  getWhitelabelOption<K extends keyof AppOptions>(key: K): AppOptions[K] | undefined {
    return this.appConfig.options?.[key];
  }
  /**
   * Needs both values: a user without a password gives undefined, and `autoLoginEnabled` is then
   * false.
   */
  get autoLoginData() {
    const user = this.getWhitelabelOption('autoLogin_user');
    const password = this.getWhitelabelOption('autoLogin_password');
    return user && password ? { user, password } : undefined;
  }
  get autoLoginEnabled() {
    return !!this.autoLoginData;
  }
}

/** On the test tenant a developer may replace the whole configuration through the browser's storage. */
function storedTestConfig(): AppConfig | undefined {
  // Storage that cannot be read and text that is not valid JSON both end in the `catch`. The
  // undefined result makes `initialize` keep the loaded configuration.
  try {
    return JSON.parse(localStorage.getItem('testBranchConfig') ?? '') as AppConfig;
  } catch {
    return undefined;
  }
}

export const App = new AppClient();
// Also makes the instance reachable for code that uses the global name instead of an import.
globalThis.App = App;
setClientAdapter(App);

declare global {
  var App: AppClient;
}
