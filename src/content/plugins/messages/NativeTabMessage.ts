/** Connects to a plugin in a tab of the second native bridge, which sends message events. */
import type { RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import { respond } from './respond';

interface TabMessageEvent {
  source?: { postMessage(reply: unknown): void };
  data?: unknown;
}

class NativeTabMessageBridge {
  nativeTab?: RuntimeTab;
  /** `init` runs after every page load, but a tab's listeners cannot be removed. */
  private readonly subscribed = new WeakSet<RuntimeTab>();

  init(tab?: RuntimeTab) {
    this.nativeTab = tab;
    if (!tab || this.subscribed.has(tab)) return;
    this.subscribed.add(tab);
    tab.addListener('message', event => this.receiveMessage(event as TabMessageEvent));
  }

  receiveMessage({ source, data }: TabMessageEvent) {
    if (source && data) respond(data, reply => source.postMessage(reply));
  }

  dispose() {
    this.nativeTab = undefined;
  }
}

export const NativeTabMessage = new NativeTabMessageBridge();
