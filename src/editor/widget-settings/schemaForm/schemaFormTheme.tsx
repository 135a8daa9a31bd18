/** Makes the schema-driven form look like the other settings dialogs. */
import type { FormProps } from '@rjsf/core';
import type { FieldProps, WidgetProps } from '@rjsf/utils';
import { Icon } from '~/ui/icons/Icon';
import type { IconChar } from '~/ui/icons/IconChar';
import { BaseSelect } from '~/ui/widgets/select/BaseSelect';
import { type EntityOption, EntitySelect } from '~/ui/widgets/select/entity/EntitySelect';
import { ConfigToggleSwitch } from '../fields/ConfigToggleSwitch';
import { DeviceBox, DeviceCheckboxWrapper } from '../fields/DeviceVisibilityCheckbox';
import { SelectionInput } from '../fields/SelectionInput';
import { getConfigSelectStyles } from '../fields/useSelectField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { BaseConfigInput } from '../layout/frame';
import { schemaFormTemplates } from './schemaFormTemplates';

/**
 * An undefined value is shown as an empty text, because React would otherwise treat the input as
 * uncontrolled. The description refers to the element in which FieldBody shows the errors, so both
 * ids must keep the same suffix.
 */
const TextWidget = ({ id, value, placeholder, disabled, readonly, rawErrors, onChange }: WidgetProps) => (
  <BaseConfigInput
    id={id}
    type="text"
    autoComplete="off"
    value={value ?? ''}
    placeholder={placeholder}
    disabled={disabled || readonly}
    aria-invalid={!!rawErrors?.length}
    aria-describedby={`${id}__error`}
    onChange={({ target }) => onChange(target.value)}
    {...useFieldLabel()}
  />
);

function SelectWidget(props: WidgetProps) {
  const { id, value, multiple, disabled, readonly, rawErrors, options, registry, onChange } = props;
  // A select for alternatives of the whole form has no row and therefore no label.
  const label = useFieldLabel(undefined, we.i18n.get('selects.placeholder'));
  // This check has to follow the call of useFieldLabel, since hooks must run on every render.
  // Multiple selection is left to the library's checkboxes.
  if (multiple) return <registry.widgets.CheckboxesWidget {...props} />;
  // Positions serve as the select's values. For the options 'b' and 2 these are '0' and '1', and
  // choosing '1' passes on the number 2, not a text.
  const { enumOptions = [] } = options;
  // The select needs strings as values, but those of the schema can have any type.
  const choices = enumOptions.map((option, index) => ({ label: option.label, value: String(index) }));
  // A value that is not among the options has the index -1, which gives null and thus an empty
  // select. Clearing the selection passes on undefined.
  return (
    <BaseSelect
      inputId={id}
      isSearchable
      menuPlacement="auto"
      styles={getConfigSelectStyles(!!rawErrors?.length)}
      options={choices}
      value={choices[enumOptions.findIndex(option => option.value === value)] ?? null}
      isDisabled={disabled || readonly}
      aria-invalid={!!rawErrors?.length}
      onChange={choice => onChange(choice ? enumOptions[Number(choice.value)].value : undefined)}
      {...label}
    />
  );
}

/** The form library's own checkbox would repeat the row's label. */
const CheckboxWidget = ({ value, disabled, readonly, onChange }: WidgetProps) => (
  <ConfigToggleSwitch
    checked={value === true}
    disabled={disabled || readonly}
    onChange={checked => onChange(checked)}
  />
);

/**
 * Each click passes on a complete object with a flag for every icon, not just the changed one. If
 * only webVisibility is true, a click on the other icon gives true for both. Keys without an icon
 * are not included.
 */
function IconSelectField({ formData, uiSchema, fieldPathId, onChange }: FieldProps) {
  const icons: Record<string, keyof typeof IconChar> = uiSchema?.icons ?? {};
  // The data may be missing, and anything but true counts as off, so the switches always get a
  // boolean.
  const flags = Object.fromEntries(Object.keys(icons).map(key => [key, formData?.[key] === true]));
  return (
    <DeviceCheckboxWrapper role="group" {...useFieldLabel()}>
      {Object.entries(icons).map(([key, icon]) => (
        <SelectionInput
          key={key}
          type="checkbox"
          role="switch"
          aria-label={we.i18n.get('widgets.config.common.select-icon', [icon])}
          checked={flags[key]}
          onChange={() => onChange({ ...flags, [key]: !flags[key] }, fieldPathId.path)}
        >
          <DeviceBox $checked={flags[key]}>
            <Icon name={icon} />
          </DeviceBox>
        </SelectionInput>
      ))}
    </DeviceCheckboxWrapper>
  );
}

/**
 * The entries have the form that toFormData creates, with the id in `value`. A cleared select is
 * passed on as an empty list rather than null.
 */
const GroupSelectField = ({ formData, fieldPathId, onChange }: FieldProps) => (
  <EntitySelect
    entities={['groups']}
    styles={getConfigSelectStyles()}
    aria-label={we.i18n.get('widgets.config.common.group-visibility.placeholder')}
    placeholder={we.i18n.get('widgets.config.common.group-visibility.placeholder')}
    value={(formData as EntityOption[] | undefined) ?? []}
    onChange={groups => onChange(groups ?? [], fieldPathId.path)}
  />
);

/**
 * The widgets replace the library's own of the same names. The names of the fields must match the
 * 'ui:field' values in withCommonUiSchema, or the common settings lose their controls.
 */
export const schemaFormTheme: Pick<FormProps, 'templates' | 'widgets' | 'fields'> = {
  templates: schemaFormTemplates,
  widgets: { TextWidget, SelectWidget, CheckboxWidget },
  fields: { TrovaneIconSelectWidget: IconSelectField, TrovaneGroupSelectWidget: GroupSelectField },
};
