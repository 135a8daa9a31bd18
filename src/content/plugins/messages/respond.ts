/** Sends the reply to one message event of a plugin. An unknown text gets none. */
import { LegacyPluginMessage } from './LegacyPluginMessage';
import { PluginRpc } from './PluginRpc';

export function respond(data: unknown, send: (reply: unknown) => void) {
  const reply: Promise<unknown> = Array.isArray(data)
    ? PluginRpc.createReply(data)
    : LegacyPluginMessage.createReply(data);
  reply.then(send).catch(() => {});
}
