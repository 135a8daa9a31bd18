/**
 * A phone shell for tests: it puts the objects of the native bridges into the page and gives the test the other
 * end of them as the global `fakeShell`. Like a real one it never answers within the call. For a browser test: `page.addInitScript(nativeBridgeScript({ … }))`.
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
  /** How long each answer takes, in ms. */
  delay?: number;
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
  /** The next pickers fail with this instead, as a camera that the app may not use does. */
  pickerFailure?: ShellFailure;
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
  const { platform = 'android', bridge = 'first', osVersion = '14.2', isOlder = false, delay = 0 } = options;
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
  const later = (answer: () => void) => void setTimeout(answer, delay);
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

  /** What was picked, by the address that the app knows it by. */
  const picked = new Map<unknown, FakeFile>();
  const find = ({ resourcePath, uri }: ShellFile) => picked.get(resourcePath ?? uri);

  const pick =
    (name: string) =>
    (values: unknown, done: (file: ShellFile) => void, failed: (reason: ShellFailure) => void) => {
      note(name, values);
      later(() => {
        const { file, pickerFailure } = shell;
        if (pickerFailure || !file) return failed(pickerFailure ?? { type: 'EXPECTED_FAILURE' });
        const address = isOlder
          ? `data:${file.type};base64,${file.content}`
          : `/photos/${picked.size + 1}/${file.name}`;
        picked.set(address, file);
        done({ type: file.type, [isOlder ? 'uri' : 'resourcePath']: address });
      });
    };

  const toFile = ({ name, type, content }: FakeFile) =>
    new File([Uint8Array.from(atob(content), character => character.charCodeAt(0))], name, { type });

  /** Really sends the picked files that the app names, so that the backend gets them. */
  const upload = async (request: UploadRequest) => {
    const { method, url, headers, data, files, fileUploadMethod } = request;
    note('http.request', { method, url, headers, data, files, fileUploadMethod });
    const form = new FormData();
    for (const name of Object.keys(data)) form.append(name, data[name]);
    const sources = files.map(find);
    for (const [index, { name }] of files.entries()) {
      const source = sources[index];
      if (!source) return later(() => request.onError({}));
      form.append(name, toFile(source));
    }
    const isRaw = fileUploadMethod === 'raw';
    const sent = { ...headers };
    if (!isRaw) delete sent['content-type'];
    try {
      const body = isRaw && sources[0] ? toFile(sources[0]) : form;
      const response = await fetch(url, { method, headers: sent, body });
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
        else later(() => done?.(result));
      },
      setTitle: (title, done) => {
        tab.title = title;
        later(done);
      },
      close: done => {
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
        later(done);
      },
    },
    preferences: {
      set: (key, value) => {
        shell.preferences[key] = value;
      },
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
            readFromDirectory: () => undefined,
            pickPhoto: pick('files.pickPhoto'),
            pickVideo: pick('files.pickVideo'),
          }),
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
      getChannels: done => later(() => done([...shell.channels])),
      subscribe: (channel, done) => {
        note('tn_parse.subscribe', channel);
        shell.channels.push(channel);
        later(done);
      },
      unsubscribe: (channel, done) => {
        note('tn_parse.unsubscribe', channel);
        shell.channels = shell.channels.filter(other => other !== channel);
        later(done);
      },
    },
  };
  globalThis.nativeBridgeOne = first;
}

/** The same as a script for a page. Some compilers wrap inner functions in a helper, which the page lacks. */
export const nativeBridgeScript = (options: FakeShellOptions = {}) => ({
  content: `globalThis.__name ??= value => value; (${installNativeBridge})(${JSON.stringify(options)});`,
});
