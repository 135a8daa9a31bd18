/**
 * A fake of the phone shell. It adds the objects of the native bridges to the page, and tests control them with the
 * global `fakeShell`. As in the real shell, callbacks are never called synchronously. To install it in a browser test,
 * call `page.addInitScript(nativeBridgeScript({ … }))`.
 */
import type {
  FirstBridge,
  ShellContact,
  ShellFailure,
  ShellFile,
  ShellTab,
  ShellTabOptions,
  UploadRequest,
} from '../../src/foundation/runtime/shell';

/**
 * Everything is optional, and the values must survive JSON, because `nativeBridgeScript` writes
 * them into the script as text.
 */
export interface FakeShellOptions {
  platform?: 'ios' | 'android';
  /** The second bridge only has the platform. */
  bridge?: 'first' | 'second';
  osVersion?: string;
  /** Older shells do not support picking from the gallery. */
  isOlder?: boolean;
  hasPasscode?: boolean;
  channels?: string[];
  /** The time until each callback is called, in ms. */
  delay?: number;
}

/** The file that the next picker returns. `content` is base64. */
interface FakeFile {
  name: string;
  type: string;
  content: string;
}

/**
 * The test's side of a tab that the app has opened. The app gets a separate object from `openTab`,
 * and both work on the same tab.
 */
interface FakeTab {
  options: ShellTabOptions;
  scripts: string[];
  title?: string;
  /**
   * A test calls `tap` to press a button that the app has added.
   */
  buttons: { title: string; tap(): void }[];
  /** Returns the result of `executeJS`, or a promise for it. */
  answer(script: string): unknown;
  finishLoading(): void;
  /** Closes the tab like the user, or because it has opened `url`. */
  close(url?: string): void;
}

/**
 * Records what the app does and holds what the bridge answers. Tests may change the values at any
 * time: most answers are read only when the callback runs, so a change made during the delay still
 * counts.
 */
interface FakeShell {
  /** The calls of the app. `name` contains the module and the function. */
  calls: { name: string; values: unknown[] }[];
  log: string[];
  tabs: FakeTab[];
  channels: string[];
  /**
   * What the app has stored through the bridge. A test can fill it in advance or inspect it later.
   */
  preferences: Record<string, string>;
  hasPasscode: boolean;
  /** Whether the app has been left with the back button. */
  hasLeft: boolean;
  file?: FakeFile;
  /** If set, pickers fail with this error, such as for a missing camera permission. */
  pickerFailure?: ShellFailure;
  contact?: ShellContact;
  /** The result of confirmation dialogs. */
  confirms: boolean;
  connection: { connected: boolean; wifi: boolean };
  pushMessage(message: { notificationID?: string; link?: string }): void;
  openLink(url: string): void;
  pressBack(): void;
  pause(): void;
  resume(): void;
  emit(event: string, data?: unknown): void;
}

declare global {
  var fakeShell: FakeShell;
}

/** Serialised and run in the page, so it must not use anything outside the function. */
export function installNativeBridge(options: FakeShellOptions = {}) {
  const { platform = 'android', bridge = 'first', osVersion = '14.2', isOlder = false, delay = 0 } = options;
  // Nothing else is set up for the second bridge, so `fakeShell` does not exist in this case.
  if (bridge === 'second') {
    globalThis.nativeBridgeTwo = { isNative: true, platform };
    return;
  }

  const listeners: Record<string, ((data?: unknown) => void)[]> = {};
  const linkHandlers: ((url: string) => void)[] = [];
  let onBack: ((leaveApp: () => void) => void) | undefined;
  // Refers to `shell` before its declaration, which works because the function is called only
  // after the set-up.
  const leaveApp = () => {
    shell.hasLeft = true;
  };
  // Even a delay of 0 goes through a timer, so the callback runs after the current code of the app
  // has finished.
  const later = (answer: () => void) => void setTimeout(answer, delay);
  // For example, `note('share.share', content)` adds an entry with that name and `[content]` as
  // its values.
  const note = (name: string, ...values: unknown[]) => void shell.calls.push({ name, values });

  const shell: FakeShell = {
    calls: [],
    log: [],
    tabs: [],
    channels: options.channels ?? [],
    preferences: {},
    hasPasscode: options.hasPasscode ?? true,
    hasLeft: false,
    confirms: true,
    connection: { connected: true, wifi: true },
    pushMessage: message => shell.emit('push', message),
    openLink: url => {
      for (const handler of linkHandlers) handler(url);
    },
    // Without a handler of the app, the back button leaves at once. Otherwise the handler receives
    // `leaveApp` and decides whether to call it.
    pressBack: () => (onBack ?? (leave => leave()))(leaveApp),
    pause: () => shell.emit('pause'),
    resume: () => shell.emit('resume'),
    emit: (event, data) => {
      for (const listener of listeners[event] ?? []) listener(data);
    },
  };
  globalThis.fakeShell = shell;

  /** The picked files, by the path or URL that the app has received. */
  const picked = new Map<unknown, FakeFile>();
  // The app hands back the description it got from a picker, which has a path in newer shells and
  // a URL in older ones.
  const find = ({ resourcePath, uri }: ShellFile) => picked.get(resourcePath ?? uri);

  // Creates the function for one picker. They differ only in the name that is recorded.
  const pick =
    (name: string) =>
    (values: unknown, done: (file: ShellFile) => void, failed: (reason: ShellFailure) => void) => {
      note(name, values);
      later(() => {
        // Read inside the callback, so a test may set the file or the failure after the app has
        // opened the picker.
        const { file, pickerFailure } = shell;
        // A missing file is reported like a picker that ended without a choice, with the expected
        // kind of failure.
        if (pickerFailure || !file) return failed(pickerFailure ?? { type: 'EXPECTED_FAILURE' });
        // Older shells return the content itself as a data URL. Newer ones return an invented path
        // with a running number, so picking `a.png` twice gives `/photos/1/a.png` and
        // `/photos/2/a.png`.
        const address = isOlder
          ? `data:${file.type};base64,${file.content}`
          : `/photos/${picked.size + 1}/${file.name}`;
        picked.set(address, file);
        done({ type: file.type, [isOlder ? 'uri' : 'resourcePath']: address });
      });
    };

  // `atob` returns one character per byte, so the character codes are the bytes of the file.
  const toFile = ({ name, type, content }: FakeFile) =>
    new File([Uint8Array.from(atob(content), character => character.charCodeAt(0))], name, { type });

  /** Uploads the picked files to the backend. */
  const upload = async (request: UploadRequest) => {
    const { method, url, headers, data, files, fileUploadMethod } = request;
    note('http.request', { method, url, headers, data, files, fileUploadMethod });
    const form = new FormData();
    for (const name of Object.keys(data)) form.append(name, data[name]);
    const sources = files.map(find);
    for (const [index, { name }] of files.entries()) {
      const source = sources[index];
      // A file that no picker has returned ends the upload with an error before any request is
      // made.
      if (!source) return later(() => request.onError({}));
      form.append(name, toFile(source));
    }
    const isRaw = fileUploadMethod === 'raw';
    const sent = { ...headers };
    // The browser has to set this header itself for a form, because it contains the boundary
    // between the parts.
    if (!isRaw) delete sent['content-type'];
    try {
      const body = isRaw && sources[0] ? toFile(sources[0]) : form;
      const response = await fetch(url, { method, headers: sent, body });
      const content = await response.text();
      // An answer with an error status is reported with its code and content, whereas a failed
      // connection gives an empty error.
      if (response.ok) request.onSuccess(content, Object.fromEntries(response.headers));
      else request.onError({ statusCode: response.status, content });
    } catch {
      request.onError({});
    }
  };

  const openTab = (tabOptions: ShellTabOptions): ShellTab => {
    // Tabs know only these two events. The lists have to exist from the start, because
    // `addListener` appends to them directly.
    const handlers: Record<string, ((event: object) => void)[]> = { closed: [], loadFinished: [] };
    const tell = (name: string, event: object) => {
      for (const handler of handlers[name]) handler(event);
    };
    const tab: FakeTab = {
      options: tabOptions,
      scripts: [],
      buttons: [],
      // Scripts return nothing by default. A test replaces this function to give the app a result.
      answer: () => undefined,
      finishLoading: () => tell('loadFinished', {}),
      // Without a URL the user has closed the tab. With one, `userCancelled` is false and the app
      // receives the address.
      close: url => tell('closed', { userCancelled: !url, url }),
    };
    shell.tabs.push(tab);
    return {
      executeJS: (script, done) => {
        tab.scripts.push(script);
        // A promise lets the test decide when the script ends. Other results arrive after the
        // usual delay.
        const result = tab.answer(script);
        if (result instanceof Promise) void result.then(done);
        else later(() => done?.(result));
      },
      setTitle: (title, done) => {
        tab.title = title;
        later(done);
      },
      close: done => {
        // The listeners also hear of it when the app closes the tab itself, but not as a
        // cancellation.
        tell('closed', { userCancelled: false });
        later(done);
      },
      addListener: (name, callback) => void handlers[name].push(callback),
      addButton: ({ title }, tap) => void tab.buttons.push({ title, tap }),
    };
  };

  const first: FirstBridge = {
    isIOS: platform === 'ios',
    platform: {
      getVersion: done => later(() => done(osVersion)),
      getModel: done => later(() => done('Test phone')),
    },
    connection: {
      // Read at each call, so a test can cut the connection while the app is running.
      isConnected: () => shell.connection.connected,
      isWifi: () => shell.connection.wifi,
    },
    events: {
      addListener: (name, callback) => {
        // Makes a new array instead of changing the old one, so a listener added during `emit` is
        // first called for the next event.
        listeners[name] = [...(listeners[name] ?? []), callback];
        return true;
      },
      overrideBackButton: callback => {
        // There is a single handler, and a later one replaces it.
        onBack = callback;
      },
    },
    appLinks: { onOpen: callback => void linkHandlers.push(callback) },
    launchImage: {
      hide: done => {
        note('launchImage.hide');
        later(done);
      },
    },
    preferences: {
      set: (key, value) => {
        shell.preferences[key] = value;
      },
      // A key that was never set gives `undefined`.
      get: (key, done) => later(() => done(shell.preferences[key])),
    },
    display: {
      setStatusBarHidden: hidden => note('display.setStatusBarHidden', hidden),
      setStatusBarTransparent: () => note('display.setStatusBarTransparent'),
      setStatusBarStyle: style => note('display.setStatusBarStyle', style),
      setOrientation: (orientation, done) => {
        note('display.setOrientation', orientation);
        later(done);
      },
    },
    utilities: {
      // Reports each address as one that can be opened.
      canOpenUrl: (_url, done) => later(done),
      openUrl: (url, done) => {
        note('utilities.openUrl', url);
        later(done);
      },
      composeMail: mail => note('utilities.composeMail', mail),
      disableBounceScrolling: () => note('utilities.disableBounceScrolling'),
    },
    contacts: { pick: done => later(() => done(shell.contact)) },
    camera: { takePhoto: pick('camera.takePhoto'), takeVideo: pick('camera.takeVideo') },
    files: {
      ...(isOlder
        ? {}
        : {
            // These functions are left out entirely for older shells, so the app can tell by their
            // absence that they are not supported.
            readFromDirectory: () => undefined,
            pickPhoto: pick('files.pickPhoto'),
            pickVideo: pick('files.pickVideo'),
          }),
      // Works only for files from a picker of this page, as others are not in `picked`.
      readBase64: (file, done, failed) =>
        later(() => {
          const source = find(file);
          if (source) done(source.content);
          else failed({ message: 'No such file' });
        }),
      getScriptURL: (file, done, failed) =>
        later(() => {
          const source = find(file);
          if (source) done(`data:${source.type};base64,${source.content}`);
          else failed({ message: 'No such file' });
        }),
    },
    http: { request: request => void upload(request) },
    notifications: {
      toast: (text, done) => {
        note('notifications.toast', text);
        later(done);
      },
      alert: (title, message, done) => {
        note('notifications.alert', title, message);
        later(done);
      },
      confirm: (texts, done) => {
        note('notifications.confirm', texts);
        // The answer is read when the callback runs, not when the dialog is opened.
        later(() => done(shell.confirms));
      },
    },
    share: {
      share: (content, done) => {
        note('share.share', content);
        later(done);
      },
    },
    tabs: { openAdvanced: (tabOptions, done) => later(() => done(openTab(tabOptions))) },
    debug: { log: text => void shell.log.push(text) },
    tn_passcode: {
      hasPasscode: (done, failed) => later(() => (shell.hasPasscode ? done() : failed())),
      openSettings: done => {
        note('tn_passcode.openSettings');
        later(done);
      },
    },
    tn_parse: {
      register: done => later(done),
      setBadgeNumber: (count, done) => {
        note('tn_parse.setBadgeNumber', count);
        later(done);
      },
      // Hands out a copy, so the app cannot change the subscriptions through the list it receives.
      getChannels: done => later(() => done([...shell.channels])),
      subscribe: (channel, done) => {
        note('tn_parse.subscribe', channel);
        shell.channels.push(channel);
        later(done);
      },
      unsubscribe: (channel, done) => {
        note('tn_parse.unsubscribe', channel);
        // Replaces the array, so tests should read `fakeShell.channels` afresh rather than keep a
        // reference to it.
        shell.channels = shell.channels.filter(other => other !== channel);
        later(done);
      },
    },
  };
  globalThis.nativeBridgeOne = first;
}

/** The init script for a page. Defines `__name`, which some compilers call in nested functions. */
export const nativeBridgeScript = (options: FakeShellOptions = {}) => ({
  content: `globalThis.__name ??= value => value; (${installNativeBridge})(${JSON.stringify(options)});`,
});
