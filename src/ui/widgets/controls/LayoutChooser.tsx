/** A row of picture tiles to choose one from, such as the layouts of a gallery. */
import { useId } from 'react';
import { styled } from 'styled-components';
import { IconChar } from '../../icons/IconChar';

interface LayoutChooserProps<Value extends string> {
  items: { value: Value; image: string; title: string }[];
  /**
   * If it is missing or matches no item, no tile is checked.
   */
  selected?: Value;
  /**
   * The chooser stores no choice itself: the mark moves only when the caller passes the new value
   * back as `selected`.
   */
  onChange: (value: Value) => void;
  disabled?: boolean;
  'aria-label'?: string;
}

export function LayoutChooser<Value extends string>(props: LayoutChooserProps<Value>) {
  const { items, selected, onChange, disabled } = props;
  // Radio buttons with the same name exclude each other, so each chooser needs its own name, or
  // two of them on a page would share one selection.
  const name = useId();
  return (
    <Row role="radiogroup" aria-label={props['aria-label']}>
      {items.map(({ value, image, title }) => (
        <Tile key={value}>
          <input
            type="radio"
            name={name}
            value={value}
            checked={value === selected}
            disabled={disabled}
            onChange={() => onChange(value)}
          />
          {value === selected && (
            <Badge className="we-icon" aria-hidden>
              {IconChar.checkmark}
            </Badge>
          )}
          <img src={image} alt="" />
          {title}
        </Tile>
      ))}
    </Row>
  );
}

/**
 * The tiles share the width equally: three of them get at most (500 - 2 × 12) / 3, about 159
 * pixels each.
 */
const Row = styled.div`
  display: flex;
  gap: 12px;
  max-width: 500px;
  margin-inline: auto;
`;

/**
 * The transparent radio button covers the whole tile. It must not be hidden with `display: none`,
 * since it takes the presses and the keyboard focus, and the `:has` rules draw its states on the
 * tile. Shadows instead of borders keep the size constant when the state changes.
 */
const Tile = styled.label`
  position: relative;
  flex: 1;
  min-width: 0;
  padding: 8px;
  border-radius: var(--radius-field);
  box-shadow: 0 0 0 1px var(--border);
  color: var(--text);
  font: 600 13px / 18px var(--font);
  text-align: center;

  &:hover {
    box-shadow: 0 0 0 2px var(--border);
  }

  &:has(:checked) {
    box-shadow: 0 0 0 3px var(--branch-mark);
  }

  &:has(:focus-visible) {
    outline: 2px solid var(--text);
    outline-offset: 4px;
  }

  &:has(:disabled) {
    opacity: 0.6;
  }

  input {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    margin: 0;
    opacity: 0;
    cursor: pointer;
  }

  input:disabled {
    cursor: not-allowed;
  }

  img {
    display: block;
    width: 100%;
    margin-bottom: 4px;
  }
`;

/**
 * It lies above the radio button, so it lets presses through to it.
 */
const Badge = styled.span`
  position: absolute;
  top: 8px;
  left: 8px;
  display: grid;
  place-items: center;
  width: 20px;
  height: 20px;
  border-radius: 2px;
  background: var(--branch);
  color: var(--branch-text);
  font-size: 14px;
  pointer-events: none;
`;
