/**
 * A phone shell for tests: it puts the objects of the native bridges into the page and gives the test the other
 * end of them as the global `fakeShell`. For a browser test: `page.addInitScript(nativeBridgeScript({ … }))`.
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

export interface FakeShellOptions {
  platform?: 'ios' | 'android';
  /** The second bridge offers the app nothing but its platform. */
  bridge?: 'first' | 'second';
  osVersion?: string;
  /** Older shells have no gallery of their own. */
  isOlder?: boolean;
  hasPasscode?: boolean;
  channels?: string[];
}

/** What the next picker gives; `content` is base64. */
interface FakeFile {
  name: string;
  type: string;
  content: string;
}

interface FakeTab {
  options: ShellTabOptions;
  scripts: string[];
  title?: string;
  buttons: { title: string; tap(): void }[];
  /** What `executeJS` hands back; it waits for a promise. */
  answer(script: string): unknown;
  finishLoading(): void;
  /** As the user does, or on reaching `url`. */
  close(url?: string): void;
}

interface FakeShell {
  /** Every call into the shell, by module and name. */
  calls: { name: string; values: unknown[] }[];
  log: string[];
  tabs: FakeTab[];
  channels: string[];
  preferences: Record<string, string>;
  hasPasscode: boolean;
  /** Set when the app was left through the back button. */
  hasLeft: boolean;
  file?: FakeFile;
  contact?: ShellContact;
  /** The answer to the next confirmation. */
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

/** Runs inside the page, so it may use nothing from outside itself. */
export function installNativeBridge(options: FakeShellOptions = {}) {
  const { platform = 'android', bridge = 'first', osVersion = '14.2', isOlder = false } = options;
  if (bridge === 'second') {
    globalThis.nativeBridgeTwo = { isNative: true, platform };
    return;
  }

  const listeners: Record<string, ((data?: unknown) => void)[]> = {};
  const linkHandlers: ((url: string) => void)[] = [];
  let onBack: ((leaveApp: () => void) => void) | undefined;
  const leaveApp = () => {
    shell.hasLeft = true;
  };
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
    pressBack: () => (onBack ?? (leave => leave()))(leaveApp),
    pause: () => shell.emit('pause'),
    resume: () => shell.emit('resume'),
    emit: (event, data) => {
      for (const listener of listeners[event] ?? []) listener(data);
    },
  };
  globalThis.fakeShell = shell;

  const pick =
    (name: string) =>
    (values: unknown, done: (file: ShellFile) => void, failed: (reason: ShellFailure) => void) => {
      note(name, values);
      const { file } = shell;
      if (!file) failed({ type: 'EXPECTED_FAILURE' });
      else if (isOlder) done({ type: file.type, uri: `data:${file.type};base64,${file.content}` });
      else done({ type: file.type, resourcePath: `/photos/${file.name}` });
    };

  const toFile = ({ name, type, content }: FakeFile) =>
    new File([Uint8Array.from(atob(content), character => character.charCodeAt(0))], name, { type });

  /** Really sends the picked file, so that the backend gets it. */
  const upload = async (request: UploadRequest) => {
    const { method, url, headers, data, files, fileUploadMethod } = request;
    note('http.request', { method, url, headers, data, files, fileUploadMethod });
    const picked = shell.file && toFile(shell.file);
    const form = new FormData();
    for (const name of Object.keys(data)) form.append(name, data[name]);
    for (const { name } of files) if (picked) form.append(name, picked);
    const isRaw = fileUploadMethod === 'raw';
    const sent = { ...headers };
    if (!isRaw) delete sent['content-type'];
    try {
      const response = await fetch(url, { method, headers: sent, body: isRaw ? picked : form });
      const content = await response.text();
      if (response.ok) request.onSuccess(content, Object.fromEntries(response.headers));
      else request.onError({ statusCode: response.status, content });
    } catch {
      request.onError({});
    }
  };

  const openTab = (tabOptions: ShellTabOptions): ShellTab => {
    const handlers: Record<string, ((event: object) => void)[]> = { closed: [], loadFinished: [] };
    const tell = (name: string, event: object) => {
      for (const handler of handlers[name]) handler(event);
    };
    const tab: FakeTab = {
      options: tabOptions,
      scripts: [],
      buttons: [],
      answer: () => undefined,
      finishLoading: () => tell('loadFinished', {}),
      close: url => tell('closed', { userCancelled: !url, url }),
    };
    shell.tabs.push(tab);
    return {
      executeJS: (script, done) => {
        tab.scripts.push(script);
        const result = tab.answer(script);
        if (result instanceof Promise) void result.then(done);
        else done?.(result);
      },
      setTitle: (title, done) => {
        tab.title = title;
        done();
      },
      close: done => {
        tell('closed', { userCancelled: false });
        done();
      },
      addListener: (name, callback) => void handlers[name].push(callback),
      addButton: ({ title }, tap) => void tab.buttons.push({ title, tap }),
    };
  };

  const first: FirstBridge = {
    isIOS: platform === 'ios',
    platform: {
      getVersion: done => done(osVersion),
      getModel: done => done('Test phone'),
    },
    connection: {
      isConnected: () => shell.connection.connected,
      isWifi: () => shell.connection.wifi,
    },
    events: {
      addListener: (name, callback) => {
        listeners[name] = [...(listeners[name] ?? []), callback];
        return true;
      },
      overrideBackButton: callback => {
        onBack = callback;
      },
    },
    appLinks: { onOpen: callback => void linkHandlers.push(callback) },
    launchImage: {
      hide: done => {
        note('launchImage.hide');
        done();
      },
    },
    preferences: {
      set: (key, value) => {
        shell.preferences[key] = value;
      },
      get: (key, done) => done(shell.preferences[key]),
    },
    display: {
      setStatusBarHidden: hidden => note('display.setStatusBarHidden', hidden),
      setStatusBarTransparent: () => note('display.setStatusBarTransparent'),
      setStatusBarStyle: style => note('display.setStatusBarStyle', style),
      setOrientation: (orientation, done) => {
        note('display.setOrientation', orientation);
        done();
      },
    },
    utilities: {
      canOpenUrl: (_url, done) => done(),
      openUrl: (url, done) => {
        note('utilities.openUrl', url);
        done();
      },
      composeMail: mail => note('utilities.composeMail', mail),
      disableBounceScrolling: () => note('utilities.disableBounceScrolling'),
    },
    contacts: { pick: done => done(shell.contact) },
    camera: { takePhoto: pick('camera.takePhoto'), takeVideo: pick('camera.takeVideo') },
    files: {
      ...(isOlder
        ? {}
        : {
            readFromDirectory: () => undefined,
            pickPhoto: pick('files.pickPhoto'),
            pickVideo: pick('files.pickVideo'),
          }),
      readBase64: (_file, done) => done(shell.file?.content ?? ''),
      getScriptURL: (_file, done) => done(`data:${shell.file?.type};base64,${shell.file?.content}`),
    },
    http: { request: request => void upload(request) },
    notifications: {
      toast: (text, done) => {
        note('notifications.toast', text);
        done();
      },
      alert: (title, message, done) => {
        note('notifications.alert', title, message);
        done();
      },
      confirm: (texts, done) => {
        note('notifications.confirm', texts);
        done(shell.confirms);
      },
    },
    share: {
      share: (content, done) => {
        note('share.share', content);
        done();
      },
    },
    tabs: { openAdvanced: (tabOptions, done) => done(openTab(tabOptions)) },
    debug: { log: text => void shell.log.push(text) },
    tn_passcode: {
      hasPasscode: (done, failed) => (shell.hasPasscode ? done() : failed()),
      openSettings: done => {
        note('tn_passcode.openSettings');
        done();
      },
    },
    tn_parse: {
      register: done => done(),
      setBadgeNumber: (count, done) => {
        note('tn_parse.setBadgeNumber', count);
        done();
      },
      getChannels: done => done([...shell.channels]),
      subscribe: (channel, done) => {
        note('tn_parse.subscribe', channel);
        shell.channels.push(channel);
        done();
      },
      unsubscribe: (channel, done) => {
        note('tn_parse.unsubscribe', channel);
        shell.channels = shell.channels.filter(other => other !== channel);
        done();
      },
    },
  };
  globalThis.nativeBridgeOne = first;
}

/** The same as a script for a page. Some compilers wrap inner functions in a helper, which the page lacks. */
export const nativeBridgeScript = (options: FakeShellOptions = {}) => ({
  content: `globalThis.__name ??= value => value; (${installNativeBridge})(${JSON.stringify(options)});`,
});
