/** The dimensions of the icon picker, in addition to the app's select styles. */
import type { StylesConfig } from 'react-select';
import { ThemeColors } from '../../theme/palette';
import type { IconOption } from './iconOptions';
import { getScrollbarWidth } from './scrollbarWidth';

/** A cell of 40 pixels plus its margins. */
const CELL = 44;
const MENU_PADDING = 8;

export const getPickerStyles = (itemsPerRow: number, height: number): StylesConfig<IconOption, false> => ({
  control: base => ({ ...base, width: 64, height, minHeight: 0, flexWrap: 'nowrap', paddingLeft: 15 }),
  valueContainer: base => ({
    ...base,
    padding: 0,
    overflow: 'visible',
    // Moves the select's own text field out of sight.
    '& input': { position: 'fixed', top: -1000, left: -1000 },
  }),
  option: base => ({
    ...base,
    display: 'inline-flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    margin: 2,
    padding: 0,
    borderRadius: 8,
  }),
  singleValue: base => ({ ...base, width: 16, overflow: 'visible' }),
  menu: base => ({
    ...base,
    width: itemsPerRow * CELL + 2 * MENU_PADDING + getScrollbarWidth() + 10,
    // On phones, fewer icons fit into a row than `itemsPerRow`, but only the arrow keys need that number.
    maxWidth: 'calc(100vw - 48px)',
    margin: '10px 0',
    border: `1px solid ${ThemeColors.borderSolid}`,
    overflow: 'visible',
  }),
  menuList: base => ({ ...base, padding: MENU_PADDING, whiteSpace: 'normal' }),
  menuPortal: base => ({ ...base, zIndex: 10000 }),
});
