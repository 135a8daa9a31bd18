/** Selects an icon of the app's icon font. The value is its character, or undefined. */
import { IconPicker, type IconPickerProps } from '~/ui/icons/picker/IconPicker';
import { useField } from '../form/useField';

export function IconPickerField({ name, ...props }: IconPickerProps & { name: string }) {
  const field = useField<string>(name);
  return (
    <IconPicker
      {...props}
      value={field.value || null}
      onChange={option => field.setValue(option?.value || undefined)}
    />
  );
}
