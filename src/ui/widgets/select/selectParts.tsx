/** The parts that replace the library's in all selects. */
import type { KeyboardEvent } from 'react';
import {
  type ContainerProps,
  components,
  type DropdownIndicatorProps,
  type GroupBase,
  type NoticeProps,
} from 'react-select';
import { Icon } from '../../icons/Icon';

/**
 * While the menu is open, it handles Escape and Enter; otherwise they are left to the dialog or form around the
 * select.
 */
function SelectContainer<Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  props: ContainerProps<Option, IsMulti, Group>,
) {
  const { menuIsOpen } = props.selectProps;
  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    if (event.key === 'Escape' && !menuIsOpen) return;
    props.innerProps.onKeyDown?.(event);
    if (event.key === 'Enter' && menuIsOpen) event.preventDefault();
  };
  return <components.SelectContainer {...props} innerProps={{ ...props.innerProps, onKeyDown }} />;
}

const DropdownIndicator = <Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  props: DropdownIndicatorProps<Option, IsMulti, Group>,
) => (
  <components.DropdownIndicator {...props}>
    <Icon name="dropdownArrow" style={{ width: 12, fontSize: 9, textAlign: 'center' }} />
  </components.DropdownIndicator>
);

/** A list box may only contain options. */
const Notice = <Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  props: NoticeProps<Option, IsMulti, Group>,
) => <components.NoOptionsMessage {...props} innerProps={{ role: 'option', 'aria-disabled': true }} />;

export const selectParts = {
  SelectContainer,
  DropdownIndicator,
  IndicatorSeparator: null,
  NoOptionsMessage: Notice,
  LoadingMessage: Notice,
};
