/** A colour field that can be cleared. */
import { useField } from '../form/useField';
import { ResetColorButton } from './BrandingColorField';
import { ColorPickerField, type ColorPickerFieldProps } from './ColorPickerField';

/**
 * Renders a colour picker whose placeholder and reset button share one translated text. The button
 * writes undefined to the field of the same name that the picker receives, so clearing goes
 * through the form's state.
 */
export function OptionalColorField(props: ColorPickerFieldProps) {
  const field = useField<string>(props.name);
  const noColor = we.i18n.get('widgets.config.common.no-color');
  return (
    <ColorPickerField {...props} placeholder={noColor}>
      <ResetColorButton onClick={() => field.setValue(undefined)}>{noColor}</ResetColorButton>
    </ColorPickerField>
  );
}
