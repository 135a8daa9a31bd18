/** Lets an editor choose an icon from a grid, by mouse or with the arrow keys. Its value is the icon's character. */
import { type ComponentProps, type KeyboardEvent, useCallback, useMemo, useRef } from 'react';
import type { SelectInstance } from 'react-select';
import { BaseSelect } from '../../widgets/select/BaseSelect';
import { IconChar } from '../IconChar';
import { getMove, getTarget, type Move } from './iconGrid';
import { type IconOption, iconOptions } from './iconOptions';
import { pickerComponents } from './pickerComponents';
import { getPickerStyles } from './pickerStyles';

type SelectProps = ComponentProps<typeof BaseSelect<IconOption>>;
type Select = SelectInstance<IconOption, false>;

export interface IconPickerProps extends Omit<SelectProps, 'options'> {
  itemsPerRow?: number;
  /** The closed picker's height in pixels. */
  height?: number;
}

/**
 * `Option` in the picker's components recognises this entry by its empty value and draws the "no
 * icon" row for it. One shared object keeps its identity across renders, which the `indexOf`
 * lookup in `moveFocus` needs.
 */
const clearOption: IconOption = { value: '', label: '', name: '' };

/**
 * Writes the focus into react-select's own state, as its built-in keys step through a list and
 * know no rows. With 8 icons per row, "down" from index 3 focuses 3 + 8 = 11.
 */
function moveFocus(select: Select, move: Move, isClearable: boolean) {
  const options = select.getFocusableOptions();
  const { focusedOption } = select.state;
  const current = focusedOption ? options.indexOf(focusedOption) : -1;
  // The row length arrives as the select's `pageSize`; zero counts as 1, so that "up" and "down"
  // still move.
  const itemsPerRow = select.props.pageSize || 1;
  const target = getTarget(move, { count: options.length, current, isClearable, itemsPerRow });
  if (target === undefined) return;
  // Makes react-select scroll after the update below; otherwise the newly focused icon could lie
  // outside the visible part of the menu.
  select.scrollToFocusedOptionOnUpdate = true;
  select.setState({
    focusedOption: options[target],
    focusedValue: null,
    focusedOptionId: select.getFocusedOptionId(options[target]),
  });
}

export function IconPicker({
  itemsPerRow = 8,
  height = 40,
  isClearable = false,
  components,
  styles,
  ...selectProps
}: IconPickerProps) {
  const select = useRef<Select>(null);
  const options = useMemo(() => (isClearable ? [clearOption, ...iconOptions] : iconOptions), [isClearable]);
  const pickerStyles = useMemo(() => getPickerStyles(itemsPerRow, height), [itemsPerRow, height]);

  const onKeyDown = useCallback(
    (event: KeyboardEvent) => {
      event.stopPropagation();
      const move = getMove(event.key);
      // Returning before `preventDefault` leaves the key to react-select, which skips its own
      // handling only if the default is prevented. So Enter still selects, and an arrow key can
      // open the closed menu.
      if (!select.current?.props.menuIsOpen || !move || (move === 'clear' && !isClearable)) return;
      event.preventDefault();
      if (move === 'clear') select.current.clearValue();
      moveFocus(select.current, move, isClearable);
    },
    [isClearable],
  );

  // Props before the spread are defaults that callers can replace; those after it are fixed or
  // merged.
  return (
    <BaseSelect<IconOption>
      defaultValue={isClearable ? undefined : IconChar.home}
      minMenuHeight={335}
      maxMenuHeight={335}
      pageSize={itemsPerRow}
      selectRef={select}
      onKeyDown={onKeyDown}
      options={options}
      placeholder=""
      tabSelectsValue={false}
      formatOptionLabel={option => option.label}
      getOptionLabel={option => option.name}
      {...selectProps}
      isClearable={isClearable}
      components={{ ...pickerComponents, ...components }}
      styles={{ ...pickerStyles, ...styles }}
      isSearchable={false}
    />
  );
}
