/** A search field for groups, with the selected ones listed above it. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { OptionLabel } from '~/ui/widgets/select/getSimpleSelectProps';
import { ResultListSelect, type ResultListSelectProps } from '~/ui/widgets/select/ResultListSelect';
import type { OptionLoader } from '../common/optionLoaders';
import type { GroupOption } from '../common/WidgetSettingsValues';
import { FieldComponentWrapper } from '../layout/frame';
import { ErrorLine } from './FieldErrorMessage';
import { useOptionLoader } from './useOptionLoader';
import { useSelectField } from './useSelectField';

/**
 * `placeholder` is redeclared to make it required, because it is also the field's accessible name.
 */
interface GroupMultiSelectFieldProps
  extends Omit<ResultListSelectProps<GroupOption>, 'loadOptions' | 'placeholder'> {
  name: string;
  placeholder: string;
  loadOptions: OptionLoader<GroupOption>;
}

const GroupOptionLabel = ({ label }: GroupOption) => (
  <IconLabel>
    <Icon name="group" style={{ fontSize: 20 }} />
    <OptionLabel>{label}</OptionLabel>
  </IconLabel>
);

/**
 * `onChange` is taken out of `props` so that a caller's handler runs in addition to the one that
 * updates the field. Left in `props`, which is spread last, it would replace that one and
 * selections would not be stored. The other attributes can be overridden in this way.
 */
export function GroupMultiSelectField({ name, loadOptions, onChange, ...props }: GroupMultiSelectFieldProps) {
  // The value is the whole list of selected options, not just their ids. An empty field is shown
  // as an empty list.
  const { field, selectProps } = useSelectField<GroupOption[]>(name, { 'aria-label': props.placeholder });
  return (
    <FieldComponentWrapper>
      <ResultListSelect<GroupOption>
        {...selectProps}
        menuPlacement="bottom"
        value={field.value ?? []}
        loadOptions={useOptionLoader(loadOptions)}
        getOptionValue={({ id }) => id}
        formatOptionLabel={option => <GroupOptionLabel {...option} />}
        onChange={(groups, action) => {
          // The field gets its own array, separate from the one that is passed on to the caller.
          field.setValue([...groups]);
          // Called after the field was written, with the same arguments that the select supplied.
          onChange?.(groups, action);
        }}
        {...props}
      />
      <ErrorLine {...field} />
    </FieldComponentWrapper>
  );
}

/** An option with an icon or picture before its text. */
export const IconLabel = styled.div`
  display: flex;
  align-items: center;
  gap: 10px;
  min-width: 0;
`;
