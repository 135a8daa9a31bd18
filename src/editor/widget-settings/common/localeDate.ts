/** Formats and parses dates in the short format of the user's language. */
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { dayjs } from '~/foundation/state/i18n/dateLocale';

dayjs.extend(customParseFormat);

export const formatLocaleDate = (date: Date): string => dayjs(date).format('L');

/** Day and month can be without leading zeros. */
export function parseLocaleDate(text?: string): Date | null {
  const dates = ['L', 'l'].map(format => dayjs(text ?? '', format, true));
  return dates.find(date => date.isValid())?.toDate() ?? null;
}
