/**
 * Connects to a plugin in a tab of the first native bridge. These tabs send no events, so the app polls a queue in the
 * page's global `Trovane` object by running scripts in it.
 */
import type { RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import pluginUtil from '../util';
import { PluginRpc } from './PluginRpc';

const PROBE_DELAY = 100;
const HAS_QUEUE = 'window.Trovane && Trovane.plugins && Trovane.plugins.getMessages';
const POLL = `${HAS_QUEUE} ? JSON.stringify(Trovane.plugins.getMessages()) : ""`;
const PROBE = `${HAS_QUEUE} ? "full" : window.Trovane ? "simple" : ""`;

function parseQueue(text: unknown): unknown[] {
  try {
    const messages: unknown = JSON.parse(String(text));
    return Array.isArray(messages) ? messages.filter(Boolean) : [];
  } catch {
    return [];
  }
}

/** Replies are sent as JSON, so selected images are converted to data URLs. */
const toDataURL = (blob: Blob) =>
  new Promise(resolve => {
    const reader = new FileReader();
    reader.onloadend = () => resolve(reader.result);
    reader.readAsDataURL(blob);
  });

class NativeMessageBridge {
  readonly POLLING_TEST_LIMIT = 10;
  readonly POLLING_INTERVAL = 50;
  nativeTab?: RuntimeTab;
  pollingProcess?: ReturnType<typeof setInterval>;
  private probeTimer?: ReturnType<typeof setTimeout>;

  init(tab?: RuntimeTab) {
    if (!tab) return;
    this.stop();
    this.nativeTab = tab;
    PluginRpc.environmentData = { nativeTab: tab };
    this.pollingProcess = setInterval(() => this.poll(tab), this.POLLING_INTERVAL);
    this.probe(tab, this.POLLING_TEST_LIMIT);
  }

  dispose() {
    this.stop();
    this.nativeTab = undefined;
  }

  private stop() {
    clearInterval(this.pollingProcess);
    clearTimeout(this.probeTimer);
    this.pollingProcess = undefined;
  }

  private poll(tab: RuntimeTab) {
    tab.executeJS(POLL, text => {
      if (tab === this.nativeTab) for (const message of parseQueue(text)) void this.reply(tab, message);
    });
  }

  private async reply(tab: RuntimeTab, message: unknown) {
    const [status, id, value] = await PluginRpc.createReply(message);
    const reply = [status, id, value instanceof Blob ? await toDataURL(value) : value];
    if (tab === this.nativeTab) tab.executeJS(`Trovane.plugins.putMessage(${JSON.stringify(reply)});`);
  }

  private probe(tab: RuntimeTab, retries: number) {
    const { pollingProcess } = this;
    // Ignore the result for a previous page, which would stop polling the current one.
    const isStale = () => pollingProcess !== this.pollingProcess;
    const onResult = (result: unknown) => {
      if (isStale() || result === 'full') return;
      if (!result && retries > 0) {
        this.probeTimer = setTimeout(() => this.probe(tab, retries - 1), PROBE_DELAY);
        return;
      }
      this.stop();
      if (result !== 'simple') return;
      this.inject(tab, 'platform', pluginUtil.getPluginPlatformInfo());
      this.inject(tab, 'language', pluginUtil.getPluginLanguageInfo());
    };
    tab.executeJS(PROBE, onResult, () => isStale() || this.stop());
  }

  private inject(tab: RuntimeTab, member: 'platform' | 'language', value: object) {
    tab.executeJS(`window.Trovane = window.Trovane || {}; Trovane.${member} = ${JSON.stringify(value)};`);
  }
}

export const NativeMessage = new NativeMessageBridge();
