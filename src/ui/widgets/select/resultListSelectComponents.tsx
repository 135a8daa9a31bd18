/** Parts for a multi-select that lists the chosen options outside its control. */
import type { KeyboardEvent } from 'react';
import { createPortal } from 'react-dom';
import {
  components,
  type GroupBase,
  type MultiValueProps,
  type MultiValueRemoveProps,
  type ValueContainerProps,
} from 'react-select';
import { IconButton } from '../controls/IconButton';
import { ResultList } from './selectMenuComponents';

/** The list is outside the select's element, but its events still bubble to the select. */
function stopKeyPropagation(event: KeyboardEvent) {
  if (event.key !== 'Tab' && event.key !== 'Escape') event.stopPropagation();
}

const MultiValueRemove = <Option, Group extends GroupBase<Option>>({
  innerProps,
}: MultiValueRemoveProps<Option, true, Group>) => (
  <IconButton
    type="button"
    name="cancel"
    label={we.i18n.get('selects.result-list-select.remove-item.label')}
    style={{ flex: 'none', fontSize: 14, pointerEvents: 'auto' }}
    onClick={innerProps.onClick as () => void}
    onTouchEnd={innerProps.onTouchEnd as () => void}
    onMouseDown={innerProps.onMouseDown as () => void}
    onKeyDown={stopKeyPropagation}
  />
);

/** Shows the placeholder even if options are chosen, as they are not inside the control. */
function ValueContainer<Option, Group extends GroupBase<Option>>({
  children,
  ...props
}: ValueContainerProps<Option, true, Group>) {
  const { inputValue, placeholder, isDisabled } = props.selectProps;
  return (
    <components.ValueContainer {...props}>
      {props.hasValue && !inputValue && (
        <components.Placeholder {...props} isDisabled={!!isDisabled} isFocused={false} innerProps={{}}>
          {placeholder}
        </components.Placeholder>
      )}
      {children}
    </components.ValueContainer>
  );
}

export const resultListSelectComponents = (resultListElement: Element | null) => ({
  ResultList,
  // biome-ignore lint/correctness/noComponentHookFactories: the select keeps the parts that it got for an element
  MultiValue: <Option, Group extends GroupBase<Option>>(props: MultiValueProps<Option, true, Group>) =>
    resultListElement && createPortal(<components.MultiValue {...props} />, resultListElement),
  MultiValueRemove,
  ValueContainer,
});
