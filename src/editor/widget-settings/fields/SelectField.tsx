/** A select with fixed options: the native one or, with `native={false}`, the app's own. */
import type { ComponentProps } from 'react';
import { BaseSelect, type BaseSelectProps } from '~/ui/widgets/select/BaseSelect';
import { NativeSelect } from '~/ui/widgets/select/NativeSelect';
import type { SelectOption } from '~/ui/widgets/select/options';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { FieldComponentWrapper } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';
import { useSelectField } from './useSelectField';

interface FieldProps {
  name: string;
  hideErrorMessage?: boolean;
}

/** Options are passed as children, and `onChange` has to write the value. */
type NativeProps = FieldProps & ComponentProps<'select'> & { native?: true };

interface OptionProps<Option extends SelectOption> extends FieldProps, Omit<BaseSelectProps<Option>, 'name'> {
  native: false;
  /** Stores only the option's `value` instead of the option. */
  storesValue?: boolean;
}

export const SelectField = <Option extends SelectOption>(props: NativeProps | OptionProps<Option>) =>
  props.native === false ? <OptionSelectField {...props} /> : <NativeSelectField {...props} />;

function NativeSelectField({ hideErrorMessage, ...props }: NativeProps) {
  const field = useField<string>(props.name);
  const label = useFieldLabel(props['aria-label']);
  return (
    <FieldComponentWrapper>
      <NativeSelect value={field.value ?? ''} {...field.errorProps} {...props} {...label} />
      {!hideErrorMessage && <ErrorLine {...field} />}
    </FieldComponentWrapper>
  );
}

/** If `onChange` is set, the caller has to write the value. */
function OptionSelectField<Option extends SelectOption>({
  name,
  hideErrorMessage,
  storesValue,
  native: _,
  ...props
}: OptionProps<Option>) {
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
