/**
 * The values the app keeps across restarts, as JSON in the browser's storage. Keys stand under the backend's
 * URL, so that one device can serve several backends without mixing their values.
 */
import { App } from '../../app/App';
import { zura } from '../../app/zura';

/** What survives `clear`, for example the name typed at the last sign-in. */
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
/** In the session storage, which has a quota of its own. */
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

  /** Null removes the key. A write that the storage refuses is dropped, and returns false. */
  setItem(key: string, value: unknown, raw = false): boolean {
    if (!this.isAllowed || App.isInPublicSimulationMode) return true;
    const storedKey = raw ? key : this.getPrefixedKey(key);
    try {
      if (value === null || value === undefined) localStorage.removeItem(storedKey);
      else localStorage.setItem(storedKey, JSON.stringify(value));
      return true;
    } catch {
      // The storage is full: the former value stays.
      return false;
    }
  }

  /** For a refused value that the app cannot do without. The warning survives the reload that may follow. */
  warnAboutRefusal() {
    void warnAboutBlockedStorage();
    try {
      sessionStorage.setItem(refusalKey, 'true');
    } catch {
      // Then the warning lasts only as long as this page.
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

  /** Moves what was stored under another backend URL; a key goes only once its value has arrived. */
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

/** Browsers may forbid storage, in private windows for example: the user is told once. */
function probe(): boolean {
  try {
    localStorage.setItem('localStorage', '1');
    localStorage.removeItem('localStorage');
    return true;
  } catch {
    void warnAboutBlockedStorage();
    return false;
  }
}

/** The registry runs what it is given once the texts are there. */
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
    // No session storage, so no warning was left there.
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
