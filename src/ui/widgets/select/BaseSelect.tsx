/** A select for forms and settings with a single choice. The value may be an option or just its `value`. */
import { useState } from 'react';
import Select, { type GroupBase, type OnChangeValue } from 'react-select';
import { getSimpleSelectProps, type SimpleSelectProps } from './getSimpleSelectProps';
import { findOption, getFirstOption, type SelectOption } from './options';

/**
 * Resolves a choice, given as an option or as a bare value, to the option object that the select
 * library works with, and renders it with the shared select props. The caller's value wins over
 * the last pick, which wins over the default. The first option is used only while none of the
 * three is set.
 */
type Choice<Option extends SelectOption> = Option | Option['value'] | null;

export interface BaseSelectProps<Option extends SelectOption>
  extends Omit<SimpleSelectProps<Option>, 'value' | 'defaultValue'> {
  value?: Choice<Option>;
  defaultValue?: Choice<Option>;
}

export function BaseSelect<Option extends SelectOption = SelectOption>({
  value,
  defaultValue,
  preselectFirstOption,
  onChange,
  ...props
}: BaseSelectProps<Option>) {
  const [chosen, setChosen] = useState<Choice<Option>>();
  // Null is a choice of its own: it empties the select instead of falling through to the default.
  const choice = value !== undefined ? value : chosen !== undefined ? chosen : defaultValue;
  const option = choice && typeof choice === 'object' ? choice : findOption(props.options, choice ?? '');
  const preselected = choice === undefined && preselectFirstOption && getFirstOption<Option>(props.options);
  return (
    <Select<Option, false, GroupBase<Option>>
      {...getSimpleSelectProps(props)}
      value={option ?? (preselected || null)}
      onChange={(next: OnChangeValue<Option, false>, action) => {
        setChosen(next);
        onChange?.(next, action);
      }}
    />
  );
}
