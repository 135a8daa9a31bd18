/** Shows or hides a widget on desktops or phones. */
import { styled } from 'styled-components';
import { DesktopDeviceIcon, MobileDeviceIcon } from '~/ui/icons/InlineIcons/editing';
import { commonConfigMessages, createTranslator } from '../common/messages';
import { useField } from '../form/useField';
import { SelectionInput } from './SelectionInput';

type Device = 'desktop' | 'mobile';

const t = createTranslator(commonConfigMessages);

export const DeviceIcon = ({ device }: { device: Device }) =>
  device === 'desktop' ? <DesktopDeviceIcon aria-hidden /> : <MobileDeviceIcon aria-hidden />;

export function DeviceVisibilityCheckbox({ name, device }: { name: string; device: Device }) {
  const field = useField<boolean>(name);
  const checked = field.value === true;
  return (
    <SelectionInput
      type="checkbox"
      name={name}
      checked={checked}
      aria-checked={checked}
      aria-label={t(device === 'desktop' ? 'Desktop' : 'Mobile')}
      onChange={() => field.setValue(!checked)}
    >
      <DeviceBox $checked={checked}>
        <DeviceIcon device={device} />
      </DeviceBox>
    </SelectionInput>
  );
}

export const DeviceCheckboxWrapper = styled.div`
  display: flex;
`;

export const DeviceBox = styled.span<{ $checked: boolean }>`
  display: grid;
  place-items: center;
  width: 40px;
  height: 40px;
  border: 1px solid var(${({ $checked }) => ($checked ? '--branch-mark' : '--border')});
  border-radius: var(--radius-field);
  background: var(${({ $checked }) => ($checked ? '--branch' : '--card')});
  color: var(${({ $checked }) => ($checked ? '--branch-text' : '--text-tertiary')});
  font-size: 22px;
`;
