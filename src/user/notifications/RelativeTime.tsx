/** A relative time such as "5 minutes ago", which is updated while it is recent. */
import { useEffect, useReducer } from 'react';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { dayjs } from '~/foundation/state/i18n/dateLocale';
import { RELATIVE_TIME_MAX_AGE_MS } from './NotificationCenterConstants';
import { RelativeTimeTicker } from './RelativeTimeTicker';

export function RelativeTime({ createdAt }: { createdAt: string }) {
  const [, refresh] = useReducer((count: number) => count + 1, 0);

  useEffect(() => {
    if (dayjs().diff(createdAt) >= RELATIVE_TIME_MAX_AGE_MS) return;
    RelativeTimeTicker.subscribe(refresh);
    return () => RelativeTimeTicker.unsubscribe(refresh);
  }, [createdAt]);

  // Older times are only updated when the user returns to the app.
  useEffect(() => {
    const id = AppVisibility.subscribe('resume', refresh);
    return () => void AppVisibility.unsubscribe(id);
  }, []);

  // The device's clock can be behind the server's.
  const time = Math.min(Date.parse(createdAt), Date.now());
  return (
    <time className="relative-time" dateTime={createdAt}>
      {dayjs(time).fromNow()}
    </time>
  );
}
