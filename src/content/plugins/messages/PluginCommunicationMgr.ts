/**
 * Chooses and runs the message connection for a plugin's view. These modules are loaded together with the views: a
 * plugin sends its handshake only once, so the listener must exist before its frame.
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

  /** The connections for tabs are shared, so another view may be using them by now. */
  dispose() {
    const { nativeTab } = this.communicator;
    if (!nativeTab || nativeTab === this.tab) this.communicator.dispose();
  }
}
