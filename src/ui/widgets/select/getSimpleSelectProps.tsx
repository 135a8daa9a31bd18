/** The props that give the select library's control the app's look, parts and texts. */
import type { ReactNode, Ref } from 'react';
import type { GroupBase, Props, SelectInstance } from 'react-select';
// For the declaration below, which extends its types.
import type {} from 'react-select/base';
import { styled } from 'styled-components';
import { ellipsis } from '../../theme/StyleHelpers';
import { getFirstOption } from './options';
import { selectParts } from './selectParts';
import { mergeSelectStyles } from './selectStyles';
import { selectTexts } from './selectTexts';

declare module 'react-select/base' {
  export interface Props<Option, IsMulti extends boolean, Group extends GroupBase<Option>> {
    /** Allows the menu to be wider than the control. */
    menuOverflow?: boolean;
    /** The hint below the options if there are more than the menu shows. */
    renderMoreOptionsAvailableLabel?: (search: string, i18n: typeof we.i18n) => ReactNode;
    /** Called when the end of the menu becomes visible. */
    onMenuEnd?: () => void;
    /** Set if the last request for options has failed. */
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
