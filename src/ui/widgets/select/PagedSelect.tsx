/** A select whose options the server searches: it loads while the user types and scrolls. */
import Select, { type GroupBase } from 'react-select';
import { getSimpleSelectProps, type SimpleSelectProps } from './getSimpleSelectProps';
import { type LoadOptions, usePagedOptions } from './usePagedOptions';

export interface PagedSelectProps<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
> extends Omit<SimpleSelectProps<Option, IsMulti, Group>, 'options'> {
  loadOptions: LoadOptions<Option, Group>;
  /** Another value loads the options anew. */
  optionsVersion?: unknown;
}

const always = () => true;

export function PagedSelect<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
>({ loadOptions, optionsVersion, onInputChange, ...props }: PagedSelectProps<Option, IsMulti, Group>) {
  const { inputValue, setInputValue, isLoading, options, isStale, loadMore } = usePagedOptions(
    loadOptions,
    optionsVersion,
  );
  return (
    <Select<Option, IsMulti, Group>
      filterOption={null}
      {...getSimpleSelectProps<Option, IsMulti, Group>({ isSearchable: true, ...props })}
      options={options}
      isLoading={isLoading || props.isLoading}
      inputValue={inputValue}
      onInputChange={(text, action) => {
        setInputValue(text);
        onInputChange?.(text, action);
      }}
      onMenuScrollToBottom={loadMore}
      // Enter must not choose what was found for other words.
      isOptionDisabled={isStale ? always : props.isOptionDisabled}
    />
  );
}
