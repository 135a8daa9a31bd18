/** The app's select over a given list; the field holds the chosen option. */
import { BaseSelect, type BaseSelectProps } from '~/ui/widgets/select/BaseSelect';
import type { SelectOption } from '~/ui/widgets/select/options';
import { FieldComponentWrapper } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';
import { useSelectField } from './useSelectField';

interface SelectFieldProps<Option extends SelectOption> extends BaseSelectProps<Option> {
  name: string;
  hideErrorMessage?: boolean;
  /** The field holds only the option's `value`. */
  storesValue?: boolean;
}

/** With an `onChange` of its own, the caller writes the value. */
export function SelectField<Option extends SelectOption>({
  name,
  hideErrorMessage,
  storesValue,
  ...props
}: SelectFieldProps<Option>) {
  const { field, selectProps } = useSelectField<Option | Option['value']>(name, props);
  return (
    <FieldComponentWrapper>
      <BaseSelect<Option>
        {...selectProps}
        value={field.value ?? null}
        onChange={option => field.setValue((storesValue ? option?.value : option) ?? undefined)}
        {...props}
      />
      {!hideErrorMessage && <ErrorLine {...field} />}
    </FieldComponentWrapper>
  );
}
