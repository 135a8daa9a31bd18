/** A single interval for all relative times. It runs only while there are subscribers. */
import { RELATIVE_TIME_REFRESH_MS } from './NotificationCenterConstants';

const subscribers = new Set<() => void>();
let interval: ReturnType<typeof setInterval> | undefined;

export const RelativeTimeTicker = {
  subscribe(subscriber: () => void) {
    subscribers.add(subscriber);
    interval ??= setInterval(() => {
      for (const refresh of subscribers) refresh();
    }, RELATIVE_TIME_REFRESH_MS);
  },

  unsubscribe(subscriber: () => void) {
    subscribers.delete(subscriber);
    if (!subscribers.size) RelativeTimeTicker.reset();
  },

  reset() {
    clearInterval(interval);
    interval = undefined;
    subscribers.clear();
  },
};
