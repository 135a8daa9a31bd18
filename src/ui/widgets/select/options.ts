/** The options of selects, as a list or in groups. */
import type { ReactNode } from 'react';
import type { GroupBase, OptionsOrGroups } from 'react-select';

/**
 * Reads select options without the caller having to know whether they come as a plain list or in
 * groups. An entry counts as a group if it has an array of options, and a missing list is treated
 * like an empty one.
 */
export interface SelectOption {
  value: string | number;
  label: ReactNode;
}

export interface OptionGroup<Option> extends GroupBase<Option> {
  label: string;
  /** The server has more options than the menu shows. */
  hasMore?: boolean;
}

type Options<Option> = OptionsOrGroups<Option, GroupBase<Option>>;

const isGroup = <Option>(entry: Option | GroupBase<Option>): entry is GroupBase<Option> =>
  Array.isArray((entry as GroupBase<Option>).options);

const flatten = <Option>(options: Options<Option> = []): Option[] =>
  options.flatMap(entry => (isGroup(entry) ? [...entry.options] : [entry]));

/**
 * Only the first entry is looked at, so an empty first group gives undefined even if later groups
 * have options.
 */
export const getFirstOption = <Option>(options?: Options<Option>): Option | undefined => {
  const first = options?.[0];
  return first && isGroup(first) ? first.options[0] : first;
};

export const findOption = <Option extends SelectOption>(
  options: Options<Option> | undefined,
  value: Option['value'],
): Option | undefined => flatten(options).find(option => option.value === value);
