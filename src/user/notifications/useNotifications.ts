/** Reads a value of the notification store and subscribes to its changes. */
import { useSyncExternalStore } from 'react';
import type { NotificationStore } from './NotificationStore';
import { notificationsMgr } from './notificationsMgr';

const events = [
  'startedLoading',
  'finishedLoading',
  'entriesUpdated',
  'unseenCount',
  'pendingUpdates',
] as const;

/**
 * Defined outside the hook so that its identity is stable. React would otherwise subscribe again
 * after each render.
 */
function subscribe(onChange: () => void) {
  for (const event of events) notificationsMgr.on(event, onChange);
  return () => {
    for (const event of events) notificationsMgr.off(event, onChange);
  };
}

/**
 * Any event causes a new read, but React renders only if the value differs by identity. Maps
 * changed in place, such as `cellMeasurerCache`, therefore trigger no render.
 */
export const useNotifications = <K extends keyof NotificationStore>(key: K) =>
  useSyncExternalStore(subscribe, () => notificationsMgr[key]);
