/**
 * A month from which editors pick the day on which something is published. Older screens control it through its
 * members.
 */
import type { ReactNode } from 'react';
import DatePicker from 'react-datepicker';
import { zura } from '~/foundation/app/zura';
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '../../BaseProviders';
import { dateIsPast } from '../../util/text/dates';
import { getCalendarTexts } from './calendarTexts';
import './calendar.css';

type DateLike = Date | string | number;

interface CalendarOptions {
  date?: DateLike | null;
  useMinDate?: boolean;
  minDate?: DateLike | null;
  useMaxDate?: boolean;
  maxDate?: DateLike | null;
  /** The calendar is inserted after it, unless there is a parent. */
  input?: HTMLInputElement | null;
  parent?: Element | null;
  /** Called with the start of the selected day. */
  onSelect?: (date: Date) => unknown;
}

const Container = ({ className, children }: { className?: string; children?: ReactNode }) => (
  <div className={className}>{children}</div>
);

function toDay(date?: DateLike | null): Date {
  const day = new Date(date ?? Date.now());
  day.setHours(0, 0, 0, 0);
  return day;
}

export class Calendar {
  readonly element = document.createElement('div');
  private readonly texts = getCalendarTexts();
  private date: Date;
  private minDate?: Date;
  private readonly maxDate?: Date;

  constructor(private readonly options: CalendarOptions = {}) {
    this.date = toDay(options.date);
    if (options.useMinDate) this.minDate = toDay(options.minDate);
    if (options.useMaxDate) this.maxDate = toDay(options.maxDate);
    this.element.className = 'calendar';
    if (options.parent) options.parent.append(this.element);
    else options.input?.after(this.element);
    this.renderContent();
  }

  getDate = () => this.date;

  /** Selects the day of a date that was chosen elsewhere, without calling `onSelect`. */
  showDate = (date: DateLike) => {
    this.date = toDay(date);
    this.renderContent();
  };

  /** If the selected day is before the new minimum, the minimum is selected. */
  updateMinDate = (date: DateLike) => {
    this.minDate = toDay(date);
    if (dateIsPast(this.date, this.minDate)) this.select(this.minDate);
    else this.renderContent();
  };

  private select = (date: Date) => {
    this.showDate(date);
    this.options.onSelect?.(this.date);
  };

  private renderContent() {
    const { locale, previousMonth, nextMonth } = this.texts;
    mount(
      this.element,
      <BaseProviders>
        <DatePicker
          inline
          selected={this.date}
          onChange={(date: Date | null) => date && this.select(date)}
          minDate={this.minDate}
          maxDate={this.maxDate}
          locale={locale}
          previousMonthAriaLabel={previousMonth}
          nextMonthAriaLabel={nextMonth}
          previousMonthButtonLabel={previousMonth}
          nextMonthButtonLabel={nextMonth}
          // The library's labels are only in English, so days and months are labelled with just their dates.
          calendarContainer={Container}
          monthAriaLabelPrefix=""
          chooseDayAriaLabelPrefix=""
          disabledDayAriaLabelPrefix=""
        />
      </BaseProviders>,
    );
  }
}

declare global {
  interface WeUiWidget {
    Calendar?: typeof Calendar;
  }
}
export default Calendar;
zura.deploy('we.ui.widget.Calendar', () => Calendar);
