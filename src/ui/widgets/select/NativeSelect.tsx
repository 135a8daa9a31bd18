/** A small select that opens the system's list, or the app's if `native` is false. */
import type { ComponentProps } from 'react';
import Select, { type GroupBase } from 'react-select';
import { styled } from 'styled-components';
import { ThemeColors } from '../../theme/palette';
import { getSimpleSelectProps, type SimpleSelectProps } from './getSimpleSelectProps';
import type { SelectOption } from './options';

/**
 * Renders either a styled native select element or the library's select, depending on a flag that
 * also decides which props are accepted. Leaving the flag out counts as true, so only an explicit
 * false leads to the library's control.
 */
type NativeSelectProps<Option extends SelectOption> =
  ({ native?: true } & ComponentProps<'select'>) | ({ native: false } & SimpleSelectProps<Option>);

export function NativeSelect<Option extends SelectOption = SelectOption>(props: NativeSelectProps<Option>) {
  if (props.native !== false) {
    const { native: _, ...selectProps } = props;
    return <NativeSelectStyled {...selectProps} />;
  }
  const { native: _, ...selectProps } = props;
  return <Select<Option, false, GroupBase<Option>> {...getSimpleSelectProps(selectProps)} />;
}

/**
 * Encoding keeps the quotes and angle brackets of the SVG from breaking the quoted CSS URL.
 */
const arrow = `url("data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="10" height="6"><path d="M1 1l4 4 4-4" fill="none" stroke="${ThemeColors.textTertiary}" stroke-width="1.5"/></svg>`,
)}")`;

/**
 * The arrow takes up 19px at the right (10px wide, 9px from the edge), so the padding of 26px
 * leaves 7px between it and the text.
 */
const NativeSelectStyled = styled.select`
  height: 27px;
  padding: 0 26px 0 10px;
  border: 1px solid ${ThemeColors.borderSolid};
  border-radius: 8px;
  background: ${ThemeColors.backgroundField} ${arrow} no-repeat right 9px center;
  color: ${ThemeColors.text};
  font-size: 14px;
  line-height: 20px;
  appearance: none;
`;
