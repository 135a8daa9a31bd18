/** A select with options from the server, loaded while the user types and scrolls. */
import type { KeyboardEvent } from 'react';
import Select, { type GroupBase } from 'react-select';
import { getSimpleSelectProps, type SimpleSelectProps } from './getSimpleSelectProps';
import { selectMenuComponents } from './selectMenuComponents';
import { selectTexts } from './selectTexts';
import { type LoadOptions, usePagedOptions } from './usePagedOptions';

export interface PagedSelectProps<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
> extends Omit<SimpleSelectProps<Option, IsMulti, Group>, 'options'> {
  loadOptions: LoadOptions<Option, Group>;
  /** When this changes, the options are loaded again. */
  optionsVersion?: unknown;
}

const always = () => true;

export function PagedSelect<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
>({ loadOptions, optionsVersion, onInputChange, ...props }: PagedSelectProps<Option, IsMulti, Group>) {
  const { inputValue, setInputValue, isLoading, options, isStale, loadMore, retry } = usePagedOptions(
    loadOptions,
    optionsVersion,
  );

  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    props.onKeyDown?.(event);
    // The menu's "Try again" is not an option, so it cannot be reached by keys.
    if (event.key === 'ArrowDown' || (event.key === 'Enter' && !options.length)) retry?.();
  };
  const getStatus = (results: { count: number }) => {
    if (retry) return we.i18n.get('selects.load-failed');
    return isLoading ? '' : selectTexts.screenReaderStatus(results);
  };

  return (
    <Select<Option, IsMulti, Group>
      filterOption={null}
      {...getSimpleSelectProps<Option, IsMulti, Group>({
        isSearchable: true,
        ...props,
        components: { MenuList: selectMenuComponents.MenuList, ...props.components },
      })}
      options={options}
      isLoading={isLoading || props.isLoading}
      inputValue={inputValue}
      onInputChange={(text, action) => {
        setInputValue(text);
        onInputChange?.(text, action);
      }}
      onKeyDown={onKeyDown}
      onMenuEnd={loadMore}
      onRetry={retry}
      screenReaderStatus={getStatus}
      // The options still belong to an earlier search text, and Enter must not choose one of them.
      isOptionDisabled={isStale ? always : props.isOptionDisabled}
    />
  );
}
