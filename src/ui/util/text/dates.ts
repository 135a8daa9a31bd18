/** Dates for lists and posts, in the interface's language. */
import { getFormattedTime } from '~/foundation/state/i18n/date';

/**
 * Date and time are shown unless switched off with false; the other switches are off unless set.
 */
export interface DateFormat {
  includeDate?: boolean;
  includeTime?: boolean;
  /** Shows "today" and "yesterday" instead of those dates. */
  relative?: boolean;
  shortMonth?: boolean;
  showYear?: boolean;
  /** Wraps each part in a span with a class named after it. */
  wrapped?: boolean;
  dateTimeSeparator?: string;
}
type Piece = 'day' | 'month' | 'year' | 'time';
type DateLike = Date | string | number;
type MaybeDate = DateLike | null | undefined;

/**
 * Compares with local midnights built from calendar days, so days of 23 or 25 hours are judged
 * correctly. On 1 March, offset -1 gives the last day of February. Dates from tomorrow on or
 * before yesterday return undefined, and the caller writes them out.
 */
function getRelativeDay(date: Date, now: Date): string | undefined {
  const startOfDay = (offset: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + offset);
  if (date >= startOfDay(1) || date < startOfDay(-1)) return undefined;
  return we.i18n.get(date < startOfDay(0) ? 'date.yesterday' : 'date.today');
}

export function formatDate(value: MaybeDate, options: DateFormat = {}): string {
  // Without the NaN, null would become the start of 1970. The number 0 and an empty string also
  // end as empty text.
  const date = new Date(value || Number.NaN);
  if (Number.isNaN(date.getTime())) return '';
  const write = (piece: Piece, text: string) =>
    options.wrapped ? `<span class="${piece}">${text}</span>` : text;
  const now = new Date();
  let result = '';

  if (options.includeDate !== false) {
    const relativeDay = options.relative && getRelativeDay(date, now);
    if (relativeDay) result = `${write('day', relativeDay)} `;
    else {
      const isThisYear = date.getFullYear() === now.getFullYear();
      // A date in another year gets the short month and its year, whatever the options say. In
      // 2025, 3 March 2024 uses the key "date.month.short.3" and ends with " 2024".
      const isShort = !isThisYear || options.shortMonth;
      const month = we.i18n.get(`date.month.${isShort ? 'short.' : ''}${date.getMonth() + 1}`);
      const isDayFirst = we.i18n.getClientLanguage()?.key === 'de';
      if (isDayFirst) result += write('day', `${date.getDate()}. `);
      result += write('month', month);
      if (!isDayFirst) result += write('day', ` ${date.getDate()}`);
      if (!isThisYear || options.showYear) result += write('year', ` ${date.getFullYear()}`);
    }
  }
  // The separator belongs to the time piece, so it lies inside that span when wrapped.
  if (options.includeTime !== false)
    result += write('time', (options.dateTimeSeparator ?? ' ') + getFormattedTime(date));
  return result;
}

/** Whether the date is more than `offset` ms before `reference`, by default before now. */
export const dateIsPast = (date: DateLike, reference?: MaybeDate, offset: unknown = 0): boolean =>
  new Date(reference || Date.now()).getTime() - new Date(date).getTime() >
  (typeof offset === 'number' ? offset || 0 : 0);

/**
 * Compares local calendar days, not a span of 24 hours: at 00:10, a date from 20 minutes earlier
 * is not today.
 */
export const dateIsToday = (date: DateLike): boolean =>
  new Date(date).toDateString() === new Date().toDateString();
