/** Dates as editors type them: in the short format of their language. */
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { dayjs } from '~/foundation/state/i18n/dateLocale';

dayjs.extend(customParseFormat);

export const formatLocaleDate = (date: Date): string => dayjs(date).format('L');

export function parseLocaleDate(text?: string): Date | null {
  const date = dayjs(text?.trim() ?? '', 'L', true);
  return date.isValid() ? date.toDate() : null;
}
