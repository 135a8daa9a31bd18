/** An infobox type as a round radio button. */
import { styled } from 'styled-components';
import { infoboxLooks } from '~/content/blocks/infobox/InfoboxPanel';
import type { InfoboxType } from '~/content/blocks/infobox/infoboxMarkup';
import { Icon } from '~/ui/icons/Icon';
import { useRadioField } from '../fields/ConfigRadioField';
import { SelectionInput } from '../fields/SelectionInput';

/**
 * Shows one infobox type as a coloured badge that acts as a radio button. Options with the same
 * `name` form one choice: `useRadioField` ties each to the form's value, and the selected one gets
 * a check mark. Colour and icon are looked up in `infoboxLooks` by type. The badge has no text, so
 * the translated type serves as the accessible name.
 */
export function InfoboxTypeOption({ name, value }: { name: string; value: InfoboxType }) {
  const radio = useRadioField(name, value);
  const { color, icon } = infoboxLooks[value];
  return (
    <SelectionInput {...radio} aria-label={we.i18n.get(`widgets.config.infobox.type.${value}`)}>
      <Badge name={icon} style={{ background: color }} />
      {radio.checked && (
        <CheckMark name="checkmark" label={we.i18n.get('widgets.config.infobox.type.check-mark')} />
      )}
    </SelectionInput>
  );
}

/**
 * The line height equals the width, which makes the badge round and centres the icon vertically.
 */
const Badge = styled(Icon)`
  width: 38px;
  margin: 1px 6px 1px 0;
  border-radius: 50%;
  font-size: 22px;
  line-height: 38px;
  text-align: center;
`;

/**
 * Overlaps the badge's upper right corner, and the border in the card's colour sets it apart from
 * the badge.
 */
const CheckMark = styled(Icon)`
  position: absolute;
  top: -4px;
  right: 0;
  width: 20px;
  border: 2px solid var(--card);
  border-radius: 50%;
  background: var(--branch);
  color: var(--branch-text);
  font-size: 11px;
  line-height: 16px;
  text-align: center;
`;
