/** What makes the select library's control one of the app: its look, its parts and its texts. */
import type { ReactNode, Ref } from 'react';
import type { GroupBase, Props, SelectInstance } from 'react-select';
// Its types are extended below.
import type {} from 'react-select/base';
import { styled } from 'styled-components';
import { ellipsis } from '../../theme/StyleHelpers';
import { getFirstOption } from './options';
import { selectParts } from './selectParts';
import { mergeSelectStyles } from './selectStyles';
import { selectTexts } from './selectTexts';

declare module 'react-select/base' {
  export interface Props<Option, IsMulti extends boolean, Group extends GroupBase<Option>> {
    /** The menu may grow wider than the control. */
    menuOverflow?: boolean;
    /** The hint below the options when there are more than the menu shows. */
    renderMoreOptionsAvailableLabel?: (search: string, i18n: typeof we.i18n) => ReactNode;
    /** The end of the menu has come into view, by whatever means it was scrolled. */
    onMenuEnd?: () => void;
    /** Given while the last request for options has failed. */
    onRetry?: () => void;
  }
}

export interface SimpleSelectProps<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
> extends Props<Option, IsMulti, Group> {
  preselectFirstOption?: boolean;
  selectRef?: Ref<SelectInstance<Option, IsMulti, Group>>;
}

export function getSimpleSelectProps<
  Option,
  IsMulti extends boolean = false,
  Group extends GroupBase<Option> = GroupBase<Option>,
>({
  preselectFirstOption,
  selectRef,
  ...props
}: SimpleSelectProps<Option, IsMulti, Group>): Props<Option, IsMulti, Group> & {
  ref?: Ref<SelectInstance<Option, IsMulti, Group>>;
} {
  const getLabel = (option: Option) =>
    props.getOptionLabel?.(option) ?? (option as { label?: ReactNode }).label;
  return {
    isClearable: false,
    isSearchable: false,
    placeholder: we.i18n.get('selects.placeholder'),
    formatOptionLabel: option => <OptionLabel>{getLabel(option)}</OptionLabel>,
    ...selectTexts,
    ...(preselectFirstOption && { defaultValue: getFirstOption<Option>(props.options) }),
    ...props,
    components: { ...selectParts, ...props.components },
    styles: mergeSelectStyles(props.styles),
    ref: selectRef,
  };
}

export const OptionLabel = styled.div`
  ${ellipsis}
`;
