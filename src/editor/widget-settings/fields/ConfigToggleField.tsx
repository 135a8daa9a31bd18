/** An on/off switch for a boolean value. */
import { useField } from '../form/useField';
import { ConfigToggleSwitch } from './ConfigToggleSwitch';

interface ConfigToggleFieldProps {
  name: string;
  ariaLabel?: string;
  disabled?: boolean;
}

/**
 * Anything but a stored `true` is shown as off. An undefined value therefore stays undefined until
 * the first click, which stores true.
 */
export function ConfigToggleField({ name, ...props }: ConfigToggleFieldProps) {
  const field = useField<boolean>(name);
  return <ConfigToggleSwitch {...props} checked={field.value === true} onChange={field.setValue} />;
}
