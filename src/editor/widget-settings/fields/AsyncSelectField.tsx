/** A select whose options are searched on the server. Its value is the selected option. */
import { PagedSelect, type PagedSelectProps } from '~/ui/widgets/select/PagedSelect';
import type { OptionLoader } from '../common/optionLoaders';
import { FieldComponentWrapper } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';
import { useOptionLoader } from './useOptionLoader';
import { useSelectField } from './useSelectField';

/**
 * The select's own `loadOptions` type is replaced by OptionLoader, and useOptionLoader turns such
 * a loader into what PagedSelect is given.
 */
interface AsyncSelectFieldProps<Option> extends Omit<PagedSelectProps<Option>, 'loadOptions'> {
  name: string;
  hideErrorMessage?: boolean;
  loadOptions: OptionLoader<Option>;
}

/**
 * The select shows null for an empty field, and clearing it stores undefined. `props` is spread
 * last, so a caller's `value` or `onChange` replaces the binding to the field.
 */
export function AsyncSelectField<Option>({
  name,
  hideErrorMessage,
  loadOptions,
  ...props
}: AsyncSelectFieldProps<Option>) {
  // `props` goes to the hook as well as to the select below.
  const { field, selectProps } = useSelectField<Option>(name, props);
  return (
    <FieldComponentWrapper>
      <PagedSelect<Option>
        {...selectProps}
        value={field.value ?? null}
        onChange={option => field.setValue(option ?? undefined)}
        loadOptions={useOptionLoader(loadOptions)}
        {...props}
      />
      {!hideErrorMessage && <ErrorLine {...field} />}
    </FieldComponentWrapper>
  );
}
