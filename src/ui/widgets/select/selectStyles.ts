/** The styles of all selects. Individual selects extend them part by part. */
import type { CSSObjectWithLabel, GroupBase, StylesConfig } from 'react-select';
import { ThemeColors } from '../../theme/palette';

const HEIGHT = 40;
/**
 * Only a minimum height, so that a long message can grow; options add a fixed height themselves.
 */
const row = { display: 'flex', alignItems: 'center', minHeight: HEIGHT, padding: '0 12px' };
const message = { ...row, justifyContent: 'center', color: ThemeColors.textTertiary };

/**
 * Selection wins over focus, so moving the highlight onto the chosen option does not change its
 * background.
 */
function getOptionBackground(isSelected: boolean, isFocused: boolean): string {
  if (isSelected) return ThemeColors.backgroundTertiary;
  return isFocused ? ThemeColors.backgroundSecondary : 'transparent';
}

/**
 * Each function spreads the library's base first, so the properties after it win.
 */
export const selectStyles = {
  container: base => ({ ...base, color: ThemeColors.text, fontSize: 14, lineHeight: '20px' }),
  control: (base, { isFocused, isDisabled }) => {
    // Also used on hover, so that pointing at a focused control does not remove its focus colour.
    const borderColor = isFocused ? 'var(--branch-mark)' : ThemeColors.borderSolid;
    return {
      ...base,
      height: HEIGHT,
      minHeight: HEIGHT,
      flexWrap: 'nowrap',
      borderRadius: 8,
      borderColor,
      background: isDisabled ? ThemeColors.backgroundPrimary : ThemeColors.backgroundField,
      boxShadow: isFocused ? '0 0 0 1px var(--branch-mark)' : 'none',
      cursor: 'pointer',
      '&:hover': { borderColor: isFocused ? borderColor : ThemeColors.backgroundLevel4 },
    };
  },
  // Without a search, the input leaves the flow and takes no room beside the value.
  valueContainer: (base, { selectProps }) => ({
    ...base,
    padding: '0 4px 0 12px',
    // The control shows the focus instead.
    '& input': {
      boxShadow: 'none',
      ...(!selectProps.isSearchable && { position: 'absolute', left: 0, transform: 'none' }),
    },
  }),
  input: base => ({ ...base, margin: 0, padding: 0, color: ThemeColors.text }),
  // The control has a fixed height and does not wrap, so a long placeholder is cut off with an
  // ellipsis.
  placeholder: base => ({
    ...base,
    margin: 0,
    overflow: 'hidden',
    color: ThemeColors.textPlaceholder,
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  }),
  singleValue: (base, { isDisabled }) => ({
    ...base,
    margin: 0,
    color: isDisabled ? ThemeColors.textTertiary : ThemeColors.text,
  }),
  dropdownIndicator: base => ({
    ...base,
    padding: '0 12px 0 8px',
    color: ThemeColors.textTertiary,
    '&:hover': { color: ThemeColors.text },
  }),
  clearIndicator: base => ({ ...base, padding: 8, color: ThemeColors.textTertiary }),
  // With menuOverflow, the menu grows to its widest option but never gets narrower than the
  // select. Hiding the overflow clips the options to the rounded corners.
  menu: (base, { selectProps }) => ({
    ...base,
    zIndex: 20,
    margin: '4px 0',
    ...(selectProps.menuOverflow && { width: 'max-content', minWidth: '100%' }),
    borderRadius: 8,
    boxShadow: 'var(--shadow-raised)',
    // Visible only in contrast themes, which have no shadows and backgrounds.
    outline: '1px solid transparent',
    overflow: 'hidden',
  }),
  // The container of a menu with a fixed position; above a dialog's sticky buttons.
  menuPortal: base => ({ ...base, zIndex: 20 }),
  menuList: base => ({ ...base, padding: 0 }),
  option: (base, { isSelected, isFocused, isDisabled }) => {
    // Needed twice: a disabled option keeps this background while it is pressed.
    const background = getOptionBackground(isSelected, isFocused);
    return {
      ...base,
      ...row,
      height: HEIGHT,
      background,
      outline: isFocused ? '2px solid transparent' : undefined,
      outlineOffset: -2,
      color: isDisabled ? ThemeColors.textTertiary : ThemeColors.text,
      cursor: isDisabled ? 'default' : 'pointer',
      '&:active': { background: isDisabled ? background : ThemeColors.backgroundTertiary },
    };
  },
  group: base => ({ ...base, padding: 0 }),
  // The library sets group headings in capitals, which textTransform undoes.
  groupHeading: base => ({
    ...base,
    margin: 0,
    padding: '12px 12px 4px',
    color: ThemeColors.textTertiary,
    fontSize: 13,
    fontWeight: 600,
    textTransform: 'none',
  }),
  // Styles the loading text too, as selectParts renders both notices with the library's
  // NoOptionsMessage.
  noOptionsMessage: base => ({ ...base, ...message }),
} satisfies StylesConfig;

type StylePart = (base: CSSObjectWithLabel, props: unknown) => CSSObjectWithLabel;

/** Each of the caller's style functions receives the shared styles as its base. */
export function mergeSelectStyles<Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  styles: StylesConfig<Option, IsMulti, Group> = {},
): StylesConfig<Option, IsMulti, Group> {
  // A copy, so that one select's styles do not leak into the others.
  const merged = { ...selectStyles } as unknown as Record<string, StylePart>;
  for (const [name, part] of Object.entries(styles) as [string, StylePart | undefined][]) {
    // Read before the entry is replaced: looking it up inside the new function would find that
    // function itself and recurse endlessly.
    const shared = merged[name];
    // A part that is undefined keeps the shared style. One that returns its base with a height of
    // 32 still has the shared minHeight of 40, so the control stays 40 high unless it changes
    // both.
    if (part) merged[name] = (base, props) => part(shared ? shared(base, props) : base, props);
  }
  return merged as StylesConfig<Option, IsMulti, Group>;
}
