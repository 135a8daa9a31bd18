/**
 * Keeps the device subscribed to the push channel of the signed-in user. Actions of one kind run in parallel; the
 * other kind waits, so that a new channel is subscribed only after the old ones are removed.
 */
import { NativeBridge } from '../NativeBridge';

type Action = 'subscribe' | 'unsubscribe';

let runningKind: Action | undefined;
let running = 0;
let postponed: [Action, string][] = [];

function perform(action: Action, channel: string) {
  if (!channel) return;
  if (runningKind && runningKind !== action) {
    postponed.push([action, channel]);
    return;
  }
  runningKind = action;
  running += 1;
  NativeBridge[action](channel)
    .catch(() => undefined)
    .then(() => {
      running -= 1;
      if (running) return;
      runningKind = undefined;
      const waiting = postponed;
      postponed = [];
      for (const next of waiting) perform(...next);
    });
}

function getDeviceChannel(): string {
  const user = we.authMgr.getUser();
  return user ? user.pushChannel || `user_${user.id}` : 'no-credentials';
}

export async function checkPushChannel() {
  let subscribed: string[];
  try {
    subscribed = (await NativeBridge.getSubscribedChannels()) || [];
  } catch {
    return;
  }
  const channel = getDeviceChannel();
  if (subscribed.includes(channel)) return;
  for (const other of subscribed) perform('unsubscribe', other);
  perform('subscribe', channel);
}
