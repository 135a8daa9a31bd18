/** A round colour swatch that opens a colour picker. */
import { autoUpdate, flip, offset, shift, useFloating } from '@floating-ui/react';
import { type KeyboardEvent, type ReactNode, useId, useState } from 'react';
import { HexAlphaColorPicker, HexColorInput, HexColorPicker } from 'react-colorful';
import { styled } from 'styled-components';
import { parseColor, toHex } from '~/ui/theme/colors';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { inputLook } from '../layout/frame';

export interface ColorPickerFieldProps {
  name: string;
  label?: string;
  /** Shown instead of the value while the field is empty. */
  placeholder?: ReactNode;
  /** The swatch's colour while the field is empty. */
  defaultValue?: string;
  /** Initial colour of the picker if there is no other. */
  startValue?: string;
  /**
   * A preset is stored exactly as it is written here, and toPickerColor converts it when it is
   * shown in the picker. Each one is also its button's key and accessible name, so duplicates are
   * not allowed.
   */
  presetColors?: string[];
  /** Allows translucent colours, which are stored as "#rrggbbaa". */
  withAlpha?: boolean;
  /** Rendered below the picker. */
  children?: ReactNode;
}

/** Converts a colour to hexadecimal notation, the only one that the picker supports. */
function toPickerColor(color = '#000000', withAlpha = false) {
  // A hexadecimal value passes through unchanged, including any alpha digits and regardless of
  // `withAlpha`.
  if (color.startsWith('#')) return color;
  // A colour that cannot be parsed falls back to black.
  const hex = toHex(parseColor(color) ?? [0, 0, 0]);
  // This matches an alpha below 1 at the end of an rgba() colour. For "rgba(255, 0, 0, 0.5)" it
  // yields "0.5"; 0.5 * 255 = 127.5 is rounded to 128, so "80" is appended. An alpha of "0" is a
  // non-empty string and therefore truthy, which gives "00". For an alpha of 1 nothing matches and
  // the plain colour is returned.
  const alpha = withAlpha && /^rgba\(.*,\s*(0?\.\d+|0)\s*\)$/.exec(color)?.[1];
  return alpha
    ? hex +
        Math.round(Number(alpha) * 255)
          .toString(16)
          .padStart(2, '0')
    : hex;
}

export function ColorPickerField({
  name,
  label,
  placeholder,
  defaultValue,
  startValue,
  presetColors,
  withAlpha,
  children,
}: ColorPickerFieldProps) {
  const { value, setValue } = useField<string>(name);
  const [isOpen, setIsOpen] = useState(false);
  const id = useId();
  // Without a `label` of its own, the trigger is named by the row's label followed by its caption,
  // so that both the setting and its current value are announced.
  const rowLabelId = useFieldLabel()['aria-labelledby'];
  // The position is kept up to date while the popover is mounted. The popover first flips to the
  // other side of the trigger if it lacks room; `crossAxis` then lets it also shift vertically,
  // over the trigger if necessary, to stay in the viewport.
  const { refs, floatingStyles } = useFloating<HTMLButtonElement>({
    open: isOpen,
    placement: 'bottom-start',
    strategy: 'fixed',
    whileElementsMounted: autoUpdate,
    middleware: [offset(6), flip(), shift({ padding: 8, crossAxis: true })],
  });
  // An empty string counts as no value, like undefined. Without a default colour either, this is
  // undefined and the swatch has no fill.
  const color = value || defaultValue;
  // `startValue` affects the picker but not the swatch, so an empty field does not look as if a
  // colour were chosen. If there is no colour at all, the picker starts with black.
  const pickerColor = toPickerColor(color ?? startValue, withAlpha);
  const Picker = withAlpha ? HexAlphaColorPicker : HexColorPicker;

  // Used for closing by keyboard: the focused element may be inside the popover, which is about to
  // unmount, so the focus returns to the trigger. A click on the cover or a focus that leaves the
  // field just closes the popover, without pulling the focus back.
  const close = () => {
    setIsOpen(false);
    refs.domReference.current?.focus();
  };
  useEscape(isOpen, close);
  const closeOnEnter = (event: KeyboardEvent) => {
    // Enter on a button has to keep its normal effect, such as choosing a preset or toggling the
    // trigger, and `preventDefault` would suppress that click.
    if (!isOpen || event.key !== 'Enter' || event.target instanceof HTMLButtonElement) return;
    // Otherwise it would also submit the dialog.
    event.preventDefault();
    close();
  };

  return (
    <Wrapper onKeyDown={closeOnEnter} onBlur={onFocusLeave(() => setIsOpen(false))}>
      <Trigger
        type="button"
        ref={refs.setReference}
        aria-expanded={isOpen}
        aria-labelledby={label ? undefined : `${rowLabelId} ${id}`}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Swatch style={{ backgroundColor: color }} />
        <Caption id={id}>
          {label && <b>{label} </b>}
          {value ? <Value>{value}</Value> : <span>{placeholder}</span>}
        </Caption>
      </Trigger>
      {isOpen && (
        <>
          <Cover onClick={() => setIsOpen(false)} />
          <Popover ref={refs.setFloating} style={floatingStyles}>
            <Picker color={pickerColor} onChange={setValue} />
            <ColorInput
              prefixed
              alpha={withAlpha}
              color={pickerColor}
              onChange={setValue}
              aria-label={we.i18n.get('widgets.config.common.color-code')}
            />
            {presetColors && (
              <Presets>
                {presetColors.map(preset => (
                  <Swatch
                    key={preset}
                    as="button"
                    type="button"
                    aria-label={preset}
                    style={{ backgroundColor: preset }}
                    onClick={() => setValue(preset)}
                  />
                ))}
              </Presets>
            )}
            {children}
          </Popover>
        </>
      )}
    </Wrapper>
  );
}

const Wrapper = styled.div`
  flex: 1;
  min-width: 0;
`;

const Trigger = styled.button`
  display: flex;
  align-items: center;
  gap: 10px;
  max-width: 100%;
  min-height: 40px;
  border-radius: var(--radius-field);
  text-align: left;
`;

/**
 * Also rendered as a button for the presets, through `as`.
 */
const Swatch = styled.span`
  flex: none;
  width: 32px;
  height: 32px;
  border-radius: 50%;
  box-shadow: inset 0 0 0 1px var(--border);
`;

/**
 * The grid puts the label and the value on separate lines.
 */
const Caption = styled.span`
  display: grid;
  min-width: 0;
  color: var(--text-tertiary);
  font: 12px / 17px var(--font);

  b {
    color: var(--text);
    font-weight: 600;
  }
`;

const Value = styled.span`
  color: var(--text);
`;

/**
 * Lies over the whole page while the picker is open, so that a click outside closes it without
 * activating what is below. The popover has the same `z-index` and has to follow the cover in the
 * markup to stay above it.
 */
const Cover = styled.div`
  position: fixed;
  z-index: 10000;
  inset: 0;
`;

/**
 * It sets no `position` itself. That comes from `floatingStyles`, and `z-index` depends on it.
 */
const Popover = styled.div`
  z-index: 10000;
  display: grid;
  gap: 12px;
  width: 224px;
  padding: 12px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow-raised);
  /* Visible only in contrast themes, which have no shadows. */
  outline: 1px solid transparent;
`;

const ColorInput = styled(HexColorInput)`
  ${inputLook}
  height: 40px;
`;

const Presets = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;
`;
