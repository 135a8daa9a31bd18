/** Replies to a plugin's message event. Unknown messages are ignored. */
import { LegacyPluginMessage } from './LegacyPluginMessage';
import { PluginRpc } from './PluginRpc';

export function respond(data: unknown, send: (reply: unknown) => void) {
  const reply: Promise<unknown> = Array.isArray(data)
    ? PluginRpc.createReply(data)
    : LegacyPluginMessage.createReply(data);
  reply.then(send).catch(() => {});
}
