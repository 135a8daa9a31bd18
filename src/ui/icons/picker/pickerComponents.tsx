/** The parts of the icon picker that differ from other selects. */
import { components, type MenuProps, type OptionProps } from 'react-select';
import { css, styled } from 'styled-components';
import type { IconOption } from './iconOptions';

const Menu = (props: MenuProps<IconOption, false>) => (
  // These classes allow the mouse wheel to scroll the grid inside a dialog.
  <components.Menu {...props} className="scrollable innerScroll">
    <Arrow className="icon-picker__menu-arrow" $isAbove={props.placement === 'top'} />
    {props.children}
  </components.Menu>
);

function Option(props: OptionProps<IconOption, false>) {
  const { data, innerProps, innerRef, isFocused } = props;
  if (data.value) return <components.Option {...props} />;
  return (
    <ClearOptionWrapper {...innerProps} ref={innerRef}>
      <ClearOption className="icon-picker__clear-option" $isFocused={isFocused}>
        {we.i18n.get('icon-picker.no-icon')}
      </ClearOption>
    </ClearOptionWrapper>
  );
}

export const pickerComponents = { ClearIndicator: () => null, Menu, Option };

const ARROW = 8;

const Arrow = styled.div<{ $isAbove: boolean }>`
  position: absolute;
  left: 21px;
  width: ${ARROW}px;
  height: ${ARROW}px;
  border: 1px solid #eee;
  background: white;
  transform: rotate(45deg);
  ${({ $isAbove }) =>
    $isAbove
      ? css`
          bottom: -${ARROW / 2 + 1}px;
          border-top: none;
          border-left: none;
        `
      : css`
          top: -${ARROW / 2 + 1}px;
          border-right: none;
          border-bottom: none;
        `}
`;

const ClearOptionWrapper = styled.div`
  cursor: pointer;
  width: 100%;
  margin: 2px;
  text-align: left;
`;

const ClearOption = styled.span<{ $isFocused: boolean }>`
  display: inline-block;
  height: 40px;
  padding: 8px 12px;
  border: 2px solid #eee;
  border-radius: 3px;
  background: ${({ $isFocused }) => ($isFocused ? 'rgba(238, 238, 238, 0.6)' : '#eee')};
  color: #333;
  font-size: 14px;
  line-height: 20px;

  &:hover {
    background: rgba(238, 238, 238, 0.6);
  }
`;
