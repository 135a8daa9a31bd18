/** A multi-select that lists the chosen options above itself, each with a button to remove it. */
import type { KeyboardEvent } from 'react';
import type { GroupBase, StylesConfig } from 'react-select';
import { PagedSelect, type PagedSelectProps } from './PagedSelect';
import { resultListSelectComponents } from './resultListSelectComponents';
import { type ResultListOptions, useResultList } from './useResultList';

/**
 * Wraps the paged select as a multi-select whose chosen options are listed in an element above the
 * control. The hook supplies that element, the parts and the change handler, and all three have to
 * be used together. The caller's own parts go through the hook instead of straight to the select.
 */
export type ResultListSelectProps<Option, Group extends GroupBase<Option> = GroupBase<Option>> = Omit<
  PagedSelectProps<Option, true, Group>,
  'components' | 'isMulti'
> &
  Pick<ResultListOptions<Option, Group>, 'components' | 'getComponents'>;

const styles: StylesConfig = {
  valueContainer: base => ({ ...base, display: 'grid' }),
  // Mouse events pass through an entry; its remove button turns them on again for itself.
  multiValue: base => ({
    ...base,
    display: 'flex',
    alignItems: 'center',
    margin: 0,
    paddingLeft: 6,
    background: 'transparent',
    pointerEvents: 'none',
  }),
  multiValueLabel: base => ({ ...base, flex: 1, padding: 0, overflow: 'hidden', fontSize: 14 }),
};

export function ResultListSelect<Option, Group extends GroupBase<Option> = GroupBase<Option>>({
  getComponents = resultListSelectComponents,
  components,
  ...props
}: ResultListSelectProps<Option, Group>) {
  const list = useResultList<Option, Group>({ ...props, components, getComponents });

  /** The arrow keys would move to the chosen options, but those are outside the control and have buttons. */
  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    props.onKeyDown?.(event);
    const isAtValues = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
    // The library skips its own handling of a key whose default is prevented. This applies only to
    // an empty field, because with text in it the arrows still have to move the caret.
    if (isAtValues && !(event.target as HTMLInputElement).value) event.preventDefault();
  };

  return (
    <>
      {list.resultListElement}
      <PagedSelect<Option, true, Group>
        backspaceRemovesValue={false}
        {...props}
        isMulti
        components={list.components}
        onChange={list.onChangeCallback}
        onKeyDown={onKeyDown}
        styles={{ ...(styles as StylesConfig<Option, true, Group>), ...props.styles }}
      />
    </>
  );
}
