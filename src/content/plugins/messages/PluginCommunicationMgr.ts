/**
 * Chooses and runs the message bridge for one view of a plugin. The bridges load with the views, not after them: a
 * plugin sends its handshake only once, so the listener has to be there before its frame.
 */
import { App } from '~/foundation/app/App';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import { NativeMessage } from './NativeMessage';
import { NativeTabMessage } from './NativeTabMessage';
import { WindowMessage } from './WindowMessage';

interface Bridge {
  readonly nativeTab?: RuntimeTab;
  init(tab?: RuntimeTab): void;
  dispose(): void;
}

export class PluginCommunicationMgr {
  readonly communicator: Bridge;
  private tab?: RuntimeTab;

  constructor(isInNativeTab: boolean, getFrame?: () => HTMLIFrameElement | null) {
    if (!App.isIOS || !isInNativeTab) this.communicator = new WindowMessage(getFrame);
    else this.communicator = NativeBridge.isPrimaryBridge ? NativeMessage : NativeTabMessage;
  }

  start(tab?: RuntimeTab) {
    this.tab = tab;
    this.communicator.init(tab);
  }

  /** The tab bridges are shared: by now one may serve the tab of another view. */
  dispose() {
    const { nativeTab } = this.communicator;
    if (!nativeTab || nativeTab === this.tab) this.communicator.dispose();
  }
}
