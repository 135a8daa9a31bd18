/** Converts the dates of files: stored as ISO 8601, displayed and entered as the locale's short date. */
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { dayjs } from '~/foundation/state/i18n/dateLocale';

dayjs.extend(customParseFormat);

const isoDate = /^(\d{4}-\d\d-\d\d)(?:[T ]\d\d:\d\d(?::\d\d(?:\.\d+)?)?(?:Z|[+-]\d\d:?\d\d)?)?$/;

/** A date without a time is parsed as local midnight. */
function parseISO(text: string) {
  const [, day] = isoDate.exec(text) ?? [];
  const date = dayjs(text);
  return day && dayjs(day, 'YYYY-MM-DD', true).isValid() && date.isValid() ? date : undefined;
}

export function formatFileListDate(stored: string): string {
  if (!stored) return '';
  return parseISO(stored)?.format('L') ?? we.i18n.get('widgets.config.file-item.date.invalid');
}

/** Accepts the short date, also without leading zeros, and ISO 8601. */
export const parseFileListDate = (entered: string) =>
  ['L', 'l'].map(format => dayjs(entered, format, true)).find(date => date.isValid()) ?? parseISO(entered);

/** Invalid dates are stored as typed. */
export const toStoredFileListDate = (entered: string): string =>
  parseFileListDate(entered)?.toISOString() ?? entered;
