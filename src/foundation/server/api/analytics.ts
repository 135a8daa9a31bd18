/** Figures about the use of the app, over the last seven days unless asked otherwise. */
import { daysAgo } from '../../state/i18n/date';
import { dayjs } from '../../state/i18n/dateLocale';
import { at, get } from './request';

type Moment = Date | string;
interface Period {
  since?: Moment;
  until?: Moment;
}

/** Formats with the device's offset, so that days start at the reader's midnight. */
const inPeriod = ({ since, until }: Period) => ({
  since: dayjs(since ?? daysAgo(7)).format(),
  until: until && dayjs(until).format(),
  timezoneOffset: new Date().getTimezoneOffset(),
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
});
const analytics = { apiPath: 'api/analytics/' };

export const getRanking = (key: string, { limit, ...period }: Period & { limit?: number } = {}) =>
  get<{ data: { id: string; value: number }[] }>(
    at`ranking/${key}`,
    { ...inPeriod(period), limit },
    analytics,
  );

export const getTimeseries = (
  key: string,
  { intervals = 'daily', ...period }: Period & { intervals?: string } = {},
) =>
  get<{ data: { time: string; value: number }[] }>(
    at`timeseries/${key}`,
    { ...inPeriod(period), intervals },
    analytics,
  );
