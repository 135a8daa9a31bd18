/**
 * Connects to plugins in frames. All instances share one window listener, which only accepts messages from their
 * frames.
 */
import { PluginRpc } from './PluginRpc';
import { respond } from './respond';

const listening = new Set<WindowMessage>();

function receiveMessage({ source, data, origin }: MessageEvent) {
  if (!source || !data || !origin) return;
  if (![...listening].some(bridge => bridge.getFrame()?.contentWindow === source)) return;
  respond(data, reply => (source as Window).postMessage(reply, origin));
}

export class WindowMessage {
  readonly receiveMessage = receiveMessage;

  /** `getFrame` returns the view's current frame. */
  constructor(readonly getFrame: () => HTMLIFrameElement | null = () => null) {
    this.init();
  }

  init() {
    PluginRpc.environmentData = undefined;
    listening.add(this);
    window.addEventListener('message', receiveMessage);
  }

  dispose() {
    listening.delete(this);
    if (!listening.size) window.removeEventListener('message', receiveMessage);
  }
}
