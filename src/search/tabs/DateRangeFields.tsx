/** The two date pickers of the date filter. Dates cannot be typed. */
import type { ReactNode } from 'react';
import DatePicker from 'react-datepicker';
import { styled } from 'styled-components';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { getCalendarTexts } from '~/ui/widgets/inputs/calendarTexts';
import { type DateRange, fromFilterDate, toFilterDate } from './filters';
import '~/ui/widgets/inputs/calendar.css';

/**
 * Shows two calendar fields for the start and the end of a date range. The fields keep no date of
 * their own: a picked date goes through `toFilterDate` to `onChange`, and the selected dates come
 * back from the owner through `fromFilterDate`.
 */
interface DateRangeFieldsProps {
  selectedDates?: DateRange;
  /** Called with the changed date; an empty string if it was cleared. */
  onChange: (change: DateRange) => void;
}

/**
 * Each field reports only its own key, `from` or `to`. Whoever handles `onChange` has to combine
 * it with the other date.
 */
export const DateRangeFields = ({ selectedDates, onChange }: DateRangeFieldsProps) => (
  <>
    <DateField
      label={we.i18n.get('searchResult.filtering.date.from')}
      value={selectedDates?.from}
      onChange={from => onChange({ from })}
    />
    <DateField
      label={we.i18n.get('searchResult.filtering.date.to')}
      value={selectedDates?.to}
      onChange={to => onChange({ to })}
    />
  </>
);

interface DateFieldProps {
  /**
   * Serves as the placeholder, as the accessible name of the input and as a parameter in the label
   * of the clear button.
   */
  label: string;
  /**
   * In the format of the filter, not a Date. The clear button is left out if it is undefined or
   * empty.
   */
  value?: string;
  onChange: (value: string) => void;
}

/** Leaves out the library's own labels, which are only in English. */
const Container = ({ className, children }: { className?: string; children?: ReactNode }) => (
  <div className={className}>{children}</div>
);

/**
 * `preventDefault` in `onChangeRaw` rejects typed text, and `inputMode="none"` keeps the on-screen
 * keyboard closed. The empty prefixes replace the library's English words in the labels of the
 * month and the days.
 */
function DateField({ label, value, onChange }: DateFieldProps) {
  const { locale, previousMonth, nextMonth } = getCalendarTexts();
  return (
    <FieldStyled className="calendar">
      <DatePicker
        selected={fromFilterDate(value)}
        onChange={(date: Date | null) => onChange(toFilterDate(date))}
        onChangeRaw={event => event?.preventDefault()}
        customInput={<input aria-label={label} inputMode="none" />}
        placeholderText={label}
        dateFormat="MMMM d yyyy"
        locale={locale}
        popperPlacement="bottom-end"
        showPopperArrow={false}
        calendarContainer={Container}
        previousMonthAriaLabel={previousMonth}
        nextMonthAriaLabel={nextMonth}
        previousMonthButtonLabel={previousMonth}
        nextMonthButtonLabel={nextMonth}
        monthAriaLabelPrefix=""
        chooseDayAriaLabelPrefix=""
      />
      {value && (
        <ClearButton
          name="cancel"
          label={we.i18n.get('searchResult.filtering.date.clear', [label])}
          onClick={() => onChange('')}
        />
      )}
    </FieldStyled>
  );
}

/**
 * The relative position is the reference for the clear button in the corner. The 36px of padding
 * on the right keep the text from running under that button.
 */
const FieldStyled = styled.div`
  position: relative;
  max-width: 225px;
  margin-top: 8px;

  input {
    width: 100%;
    height: 40px;
    padding: 0 36px 0 12px;
    border: 1px solid var(--border);
    border-radius: var(--radius-field);
    background: var(--card);
    caret-color: transparent;
    cursor: pointer;
  }

  .react-datepicker-popper {
    z-index: 5;
  }

  && .react-datepicker {
    box-shadow: var(--shadow-raised);
  }
`;

/**
 * The doubled `&&` gives these rules a higher specificity than the button's own single-class
 * styles.
 */
const ClearButton = styled(IconButton)`
  && {
    position: absolute;
    top: 0;
    right: 0;
    color: var(--text-tertiary);
    font-size: 14px;
  }
`;
