/**
 * The values the app keeps across restarts, as JSON in the browser's storage. Keys are prefixed with the backend's
 * URL, so that one device can serve several backends without mixing their values.
 */
import { App } from '../../app/App';
import { zura } from '../../app/zura';

/** Keys that `clear` keeps, for example the name typed at the last sign-in. */
const keptKeys = new Set([
  'login_view',
  'login_email',
  'signin_identifier',
  'signin_credentials',
  'showErrorAfterLogout',
  'last-seen-update',
  'i18n_dev_mode',
  'classes',
  'time_of_last_reload',
  'notifications_lastPushUid',
  'merla_ID',
]);

const separator = '__';
/** Stored in the session storage, which has a separate quota. */
const refusalKey = 'storage-refused';

class Store {
  readonly isAllowed = App.isNative || probe();

  get prefix() {
    return App.system.baseURL + separator;
  }

  getItem<T>(key: string, fallback: T, raw?: boolean): T;
  getItem<T>(key: string, fallback?: T | null, raw?: boolean): T | null;
  getItem<T>(key: string, fallback: T | null = null, raw = false): T | null {
    if (!this.isAllowed) return null;
    const text = localStorage.getItem(raw ? key : this.getPrefixedKey(key));
    if (!text) return fallback;
    try {
      return JSON.parse(text) as T;
    } catch {
      return fallback;
    }
  }

  /** Null removes the key. Returns false if the browser refuses to store the value. */
  setItem(key: string, value: unknown, raw = false): boolean {
    if (!this.isAllowed || App.isInPublicSimulationMode) return true;
    const storedKey = raw ? key : this.getPrefixedKey(key);
    try {
      if (value === null || value === undefined) localStorage.removeItem(storedKey);
      else localStorage.setItem(storedKey, JSON.stringify(value));
      return true;
    } catch {
      // The storage is full; the previous value stays.
      return false;
    }
  }

  /** For a refused value that the app depends on. The warning is shown again after the reload that may follow. */
  warnAboutRefusal() {
    void warnAboutBlockedStorage();
    try {
      sessionStorage.setItem(refusalKey, 'true');
    } catch {
      // The warning is then not repeated after a reload.
    }
  }

  clear() {
    const { prefix } = this;
    for (const key of this.getKeys(/^/)) {
      if (key.startsWith(prefix) && !keptKeys.has(key.slice(prefix.length))) localStorage.removeItem(key);
    }
  }

  getKeys(pattern: string | RegExp): string[] {
    if (!this.isAllowed) return [];
    const expression = new RegExp(pattern);
    return Object.keys(localStorage).filter(key => expression.test(key));
  }

  getPrefixedKey(key = ''): string {
    return this.prefix + key;
  }

  /**
   * Moves the values stored under another backend URL. Each old key is removed only after its value has been copied.
   */
  changePrefix(oldBase: string) {
    const oldPrefix = oldBase + separator;
    if (oldPrefix === this.prefix) return;
    for (const oldKey of this.getKeys(/^/)) {
      if (!oldKey.startsWith(oldPrefix)) continue;
      const key = oldKey.slice(oldPrefix.length);
      const text = localStorage.getItem(oldKey);
      this.setItem(key, this.getItem(oldKey, null, true));
      if (localStorage.getItem(this.getPrefixedKey(key)) === text) localStorage.removeItem(oldKey);
    }
  }
}

/** Browsers may forbid storage, for example in private windows; the user is then warned once. */
function probe(): boolean {
  try {
    // A full storage refuses new values, but can be read.
    if (localStorage.length) return true;
    localStorage.setItem('localStorage', '1');
    localStorage.removeItem('localStorage');
    return true;
  } catch {
    void warnAboutBlockedStorage();
    return false;
  }
}

/** `zura.initialize` waits until the texts are loaded. */
async function warnAboutBlockedStorage() {
  const { Growl } = await import('~/ui/widgets/growl/Growl');
  const warn = () => new Growl({ type: 'localstorage' }, { type: 'warning', sticky: true });
  setTimeout(() => zura.initialize(warn, true), 300);
}

function repeatWarningAfterReload() {
  try {
    if (!sessionStorage.getItem(refusalKey)) return;
    sessionStorage.removeItem(refusalKey);
    void warnAboutBlockedStorage();
  } catch {
    // Without session storage there is no stored warning.
  }
}

export const LocalStore = new Store();
repeatWarningAfterReload();

const storageMgr = {
  getItem: <T>(key: string, fallback?: T) => LocalStore.getItem<T>(key, fallback) as T,
  setItem: (key: string, value: unknown) => LocalStore.setItem(key, value),
  clear: () => LocalStore.clear(),
};

declare global {
  interface We {
    storageMgr: typeof storageMgr;
  }
}
zura.deploy('we.storageMgr', () => storageMgr);
