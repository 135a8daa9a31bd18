/** Short dates, times and day arithmetic in the interface's language, also reachable as `we.util.date`. */
import { zura } from '../../app/zura';
import { getClientLanguage } from './currentLanguages';
import { dayjs } from './dateLocale';

const twoDigits = (value: number) => String(value).padStart(2, '0');
const language = () => getClientLanguage().key;

/** The start of the day `n` days before. */
export const daysAgo = (n: number, from: Date | string = new Date()) =>
  dayjs(from).subtract(n, 'day').startOf('day');

/** The full hour `n` hours before. */
export const hoursAgo = (n: number, from: Date | string = new Date()): Date =>
  dayjs(from).subtract(n, 'hour').startOf('hour').toDate();

export const daysSince = (date: Date | string): number =>
  Math.floor(Math.floor((Date.now() - new Date(date).getTime()) / 1000) / 86400);

export function getFormattedDateShort(date: Date): string {
  const day = twoDigits(date.getDate());
  const month = twoDigits(date.getMonth() + 1);
  switch (language()) {
    case 'zh':
      return `${date.getMonth() + 1}-${date.getDate()}`;
    case 'de':
    case 'no':
    case 'tr':
      return `${day}.${month}.`;
    case 'es':
    case 'pt':
      return `${day}/${month}`;
    case 'fr':
      return `${day}-${month}`;
    default:
      return `${month}/${day}`;
  }
}

/** `hours` and `minutes` (with its colon) override those of the date. */
export function getFormattedTime(
  date: Date,
  hours = date.getHours(),
  minutes = `:${twoDigits(date.getMinutes())}`,
): string {
  if (language() === 'en') return `${hours % 12 || 12}${minutes} ${hours < 12 ? 'am' : 'pm'}`;
  return `${hours}${minutes}${language() === 'de' ? ' Uhr' : ''}`;
}

const date = { daysAgo, hoursAgo, daysSince, getFormattedDateShort, getFormattedTime };

declare global {
  interface WeUtil {
    date: typeof date;
  }
}
zura.deploy('we.util.date', () => date);
