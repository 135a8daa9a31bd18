/** The calendar's texts in the interface's language, in the format of the date picker. */
import type { DatePickerProps } from 'react-datepicker';

type PickerLocale = Exclude<DatePickerProps['locale'], string | undefined>;

const months = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];
const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

export function getCalendarTexts() {
  const isEnglish = we.i18n.getClientLanguage().key === 'en';
  const monthNames = months.map(month => we.i18n.get(`widget.calendar.${month}`));
  const dayNames = weekdays.map(day => we.i18n.get(`widget.calendar.${day}`));
  const shortDayNames = weekdays.map(day => we.i18n.get(`widget.calendar.${day.slice(0, 3)}`));
  const fullDate = () => (isEnglish ? 'EEEE, MMMM d, yyyy' : 'EEEE, d. MMMM yyyy');
  const locale = {
    options: { weekStartsOn: isEnglish ? 0 : 1 },
    formatLong: { date: fullDate, time: fullDate, dateTime: fullDate },
    localize: {
      month: (month: number) => monthNames[month],
      day: (day: number, { width }: { width?: string } = {}) =>
        (width === 'wide' ? dayNames : shortDayNames)[day],
    },
  };
  return {
    // The library only uses more of a locale if dates can be typed.
    locale: locale as unknown as PickerLocale,
    previousMonth: we.i18n.get('widget.calendar.previous-month'),
    nextMonth: we.i18n.get('widget.calendar.next-month'),
  };
}
