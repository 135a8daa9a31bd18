/** The columns of a filter box: a list of options, or a date range. `type` is the column's filter key. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import type { FilterValue } from '~/foundation/server/records';
import { lazyComponent } from '~/ui/lazyComponent';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { FilterOptionItem } from '../parts/FilterOptionItem';
import type { DateRange, OptionFilterKey } from './filters';

/**
 * The dynamic import loads the date fields as a separate module. Until it arrives, the 92px
 * placeholder holds space for them, so that the column does not start out empty and then grow.
 */
const DateRangeFields = lazyComponent(async () => (await import('./DateRangeFields')).DateRangeFields, {
  placeholder: <div style={{ height: 92 }} />,
  // The message is looked up when a failure is rendered, not while this module is being evaluated.
  renderFailure: retry => (
    <LoadFailure message={we.i18n.get('error.req-abort-bad-connection')} onRetry={retry} />
  ),
});

interface FilterOptionsColumnProps {
  type: OptionFilterKey;
  title: string;
  initialOptions: FilterValue[];
  /**
   * These are ids only, whereas `onChange` passes on the whole option.
   */
  selectedOptions?: string[];
  onChange: (type: OptionFilterKey, option: FilterValue) => void;
}

/**
 * Keeps no state: a checkbox changes only when the parent passes new `selectedOptions`. The same
 * callback serves selecting and deselecting, so the receiver has to toggle, as
 * `toggleOptionFilter` does.
 */
export const FilterOptionsColumn = ({
  type,
  title,
  initialOptions,
  selectedOptions = [],
  onChange,
}: FilterOptionsColumnProps) => (
  <FilterColumn title={title}>
    {initialOptions.length ? (
      <ul>
        {initialOptions.map(option => (
          <FilterOptionItem
            key={option.id}
            title={option.title}
            checked={selectedOptions.includes(option.id)}
            onChange={() => onChange(type, option)}
          />
        ))}
      </ul>
    ) : (
      <p>{we.i18n.get('searchResult.filtering.empty')}</p>
    )}
  </FilterColumn>
);

interface DateFilterColumnProps {
  type: 'updatedAt';
  title: string;
  selectedDates?: DateRange;
  /**
   * `changeDateRangeFilter` lays such a range over the selected one, so an end that is left out
   * keeps its value.
   */
  onChange: (type: 'updatedAt', option: DateRange) => void;
}

export const DateFilterColumn = ({ type, title, selectedDates, onChange }: DateFilterColumnProps) => (
  <FilterColumn title={title}>
    <DateRangeFields selectedDates={selectedDates} onChange={option => onChange(type, option)} />
  </FilterColumn>
);

const FilterColumn = ({ title, children }: { title: string; children: ReactNode }) => (
  <ColumnStyled role="group" aria-label={title}>
    <h2>{title}:</h2>
    {children}
  </ColumnStyled>
);

/**
 * The list is cut off at 5.5 * 35 = 192.5px, which presumes rows of 35px. The line height of the
 * text for an empty list matches one such row.
 */
const ColumnStyled = styled.div`
  min-width: 0;
  font-size: 14px;

  > h2 {
    margin-bottom: 4px;
    font-weight: 600;
  }

  /* Half a row shows that the list goes on. */
  > ul {
    overflow-y: auto;
    max-height: ${5.5 * 35}px;
    margin: 0;
    padding: 0;
    list-style: none;
    scrollbar-width: thin;
  }

  > p {
    color: var(--text-tertiary);
    line-height: 35px;
  }
`;
