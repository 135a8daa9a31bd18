/** Gives the schema-driven form the rows and fields of the other settings dialogs. */
import type { FormProps } from '@rjsf/core';
import type { FieldProps, FieldTemplateProps, WidgetProps } from '@rjsf/utils';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import type { IconChar } from '~/ui/icons/IconChar';
import { BaseSelect } from '~/ui/widgets/select/BaseSelect';
import { type EntityOption, EntitySelect } from '~/ui/widgets/select/entity/EntitySelect';
import { ConfigToggleSwitch } from '../fields/ConfigToggleSwitch';
import { DeviceBox } from '../fields/DeviceVisibilityCheckbox';
import { ErrorMessageContainer } from '../fields/FieldErrorMessage';
import { SelectionInput } from '../fields/SelectionInput';
import { ConfigFormRow, useFieldLabel } from '../layout/ConfigFormRow';
import { BaseConfigInput, FieldComponentWrapper } from '../layout/frame';
import { CommonFormField } from './commonSchema';

function FieldTemplate({ label, disabled, hidden, rawHelp, rawErrors = [], children }: FieldTemplateProps) {
  if (hidden) return <div hidden>{children}</div>;
  const errors = [...new Set(rawErrors)].map(error => (
    <ErrorMessageContainer key={error}>{error}</ErrorMessageContainer>
  ));
  if (!label)
    return (
      <>
        {children}
        {errors}
      </>
    );
  return (
    <ConfigFormRow
      // The list of groups continues the row above it.
      label={label === CommonFormField.GroupVisibilityList ? undefined : label}
      disabled={disabled}
      hint={rawHelp ? { content: rawHelp, ariaLabel: rawHelp } : undefined}
    >
      <Field>
        {children}
        {errors}
      </Field>
    </ConfigFormRow>
  );
}

const TextWidget = ({ id, value, disabled, readonly, rawErrors, onChange }: WidgetProps) => (
  <BaseConfigInput
    id={id}
    type="text"
    autoComplete="off"
    value={value ?? ''}
    disabled={disabled || readonly}
    aria-invalid={!!rawErrors?.length}
    onChange={({ target }) => onChange(target.value)}
    {...useFieldLabel()}
  />
);

function SelectWidget(props: WidgetProps) {
  const { id, value, multiple, disabled, readonly, rawErrors, options, registry, onChange } = props;
  const label = useFieldLabel();
  if (multiple) return <registry.widgets.CheckboxesWidget {...props} />;
  const { enumOptions = [] } = options;
  // The select names options by text; the schema's values may be of any type.
  const choices = enumOptions.map((option, index) => ({ label: option.label, value: String(index) }));
  return (
    <BaseSelect
      inputId={id}
      isSearchable
      options={choices}
      value={choices[enumOptions.findIndex(option => option.value === value)] ?? null}
      isDisabled={disabled || readonly}
      aria-invalid={!!rawErrors?.length}
      onChange={choice => onChange(choice ? enumOptions[Number(choice.value)].value : undefined)}
      {...label}
    />
  );
}

/** The renderer's own checkbox would repeat the row's label. */
const CheckboxWidget = ({ value, disabled, readonly, onChange }: WidgetProps) => (
  <ConfigToggleSwitch
    checked={value === true}
    disabled={disabled || readonly}
    onChange={checked => onChange(checked)}
  />
);

function IconSelectField({ formData, uiSchema, fieldPathId, onChange }: FieldProps) {
  const icons: Record<string, keyof typeof IconChar> = uiSchema?.icons ?? {};
  const flags = Object.fromEntries(Object.keys(icons).map(key => [key, formData?.[key] === true]));
  return (
    <Switches role="group" {...useFieldLabel()}>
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
    </Switches>
  );
}

const GroupSelectField = ({ formData, fieldPathId, onChange }: FieldProps) => (
  <EntitySelect
    entities={['groups']}
    aria-label={we.i18n.get('widgets.config.common.group-visibility.placeholder')}
    placeholder={we.i18n.get('widgets.config.common.group-visibility.placeholder')}
    value={(formData as EntityOption[] | undefined) ?? []}
    onChange={groups => onChange(groups ?? [], fieldPathId.path)}
  />
);

export const schemaFormTheme: Pick<FormProps, 'templates' | 'widgets' | 'fields'> = {
  templates: { FieldTemplate },
  widgets: { TextWidget, SelectWidget, CheckboxWidget },
  fields: { TrovaneIconSelectWidget: IconSelectField, TrovaneGroupSelectWidget: GroupSelectField },
};

const Switches = styled.div`
  display: flex;
`;

/** Also styles the controls that the renderer brings along. */
const Field = styled(FieldComponentWrapper)`
  .field-radio-group {
    padding-top: 8px;
  }

  :is(.radio, .checkbox) label > span {
    display: flex;
    align-items: center;
    gap: 10px;
    min-height: 32px;
    cursor: pointer;
  }

  :is(.radio, .checkbox) input {
    width: 16px;
    height: 16px;
    margin: 0;
    accent-color: var(--text);
    appearance: auto;
  }

  .form-control {
    width: 100%;
    min-height: 48px;
    padding: 12px;
    border: 1px solid var(--border);
    border-radius: var(--radius-field);
  }

  legend {
    display: none;
  }
`;
