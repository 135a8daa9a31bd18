/** The settings dialog of an external block, built from the JSON schema in the block's definition. */
import Form from '@rjsf/core';
import { getDefaultFormState, type RJSFSchema, type RJSFValidationError, type UiSchema } from '@rjsf/utils';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import type { ExternalBlockConfig } from '~/content/blocks/external/blockConfig';
import { ErrorBoundary } from '~/ui/ErrorBoundary';
import { useUnsavedInput } from '~/ui/widgets/dialog/useUnsavedInput';
import { ErrorLine, FallbackErrorLine } from '../fields/FieldErrorMessage';
import { useSubmitOnce } from '../form/ConfigDialog';
import { ConfigDialogFooter } from '../layout/ConfigDialogFooter';
import {
  BaseActionButton,
  BaseConfigFooter,
  BaseConfigSection,
  BaseConfigTitle,
  BaseConfigWrapper,
} from '../layout/frame';
import { withCommonSchema, withCommonUiSchema } from './commonSchema';
import { type StoredBlockSettings, toFormData, toSubmitResult } from './schemaFormData';
import { schemaFormTheme } from './schemaFormTheme';
import { schemaValidator } from './schemaValidator';

interface WidgetSettingsFormProps extends StoredBlockSettings {
  label?: string;
  schema?: RJSFSchema;
  uiSchema?: object;
  /** `isChanged` is false if the values equal the initial ones. */
  onSubmit: (values: ExternalBlockConfig, isChanged: boolean) => void;
  onClose: () => void;
  children?: ReactNode;
}

const EMPTY = {};

/** An optional object stays undefined until it is filled in. An empty object would require its mandatory properties. */
const defaultsBehavior = { emptyObjectFields: 'skipEmptyDefaults' } as const;

/** The text bundles can override the validator's messages by keyword. */
const translateErrors = (errors: RJSFValidationError[]) =>
  errors.map(error => {
    const key = ['widgets.config.jsonschma.errors', error.name].join('.');
    return { ...error, message: we.i18n.find(key) ?? error.message };
  });

/** Ignores the order of keys, and treats empty texts as missing. */
const toSnapshot = (values: ExternalBlockConfig) =>
  JSON.stringify(
    Object.entries(values)
      .filter(([, value]) => value !== undefined && value !== '')
      .sort(([first], [second]) => first.localeCompare(second)),
  );

const SchemaFailure = ({ onClose }: { onClose: () => void }) => (
  <>
    <ErrorLine error={we.i18n.get('widgets.config.schema.invalid')} />
    <BaseConfigFooter>
      <BaseActionButton onClick={() => onClose()}>{we.i18n.get('dialog.cancel')}</BaseActionButton>
    </BaseConfigFooter>
  </>
);

export function WidgetSettingsForm({
  label,
  schema = EMPTY,
  uiSchema = EMPTY,
  onSubmit,
  onClose,
  children,
  ...stored
}: WidgetSettingsFormProps) {
  const formSchema = useMemo(() => withCommonSchema(schema), [schema]);
  const [formUiSchema] = useState(() => withCommonUiSchema(uiSchema as UiSchema));
  const [initialData, setInitialData] = useState<ExternalBlockConfig>();
  const [refusal, setRefusal] = useState<string>();
  const [formData, setFormData] = useState<ExternalBlockConfig>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: later values do not reach an open dialog
  useEffect(() => {
    toFormData(stored, schema).then(setInitialData, error => {
      onClose();
      we.util.ui.defaultOnError(error);
    });
  }, []);

  const isChanged = (data: ExternalBlockConfig) => {
    const shownAtFirst = getDefaultFormState(
      schemaValidator,
      formSchema,
      initialData,
      formSchema,
      false,
      defaultsBehavior,
    ) as ExternalBlockConfig;
    return toSnapshot(toSubmitResult(data)) !== toSnapshot(toSubmitResult(shownAtFirst));
  };
  useUnsavedInput(() => !!formData && isChanged(formData));
  const submit = useSubmitOnce((data: ExternalBlockConfig) =>
    onSubmit(toSubmitResult(data), isChanged(data)),
  );

  return (
    <BaseConfigWrapper>
      {label && <BaseConfigTitle>{label}</BaseConfigTitle>}
      {children}
      <BaseConfigSection>
        {initialData && (
          <ErrorBoundary fallback={<SchemaFailure onClose={onClose} />}>
            <Form
              {...schemaFormTheme}
              schema={formSchema}
              uiSchema={formUiSchema}
              formData={formData ?? initialData}
              validator={schemaValidator}
              experimental_defaultFormStateBehavior={defaultsBehavior}
              showErrorList={false}
              noHtml5Validate
              focusOnFirstError
              transformErrors={translateErrors}
              onChange={change => {
                setFormData(change.formData);
                setRefusal(undefined);
              }}
              onError={([error]) => setRefusal(error?.stack)}
              onSubmit={result => submit(result.formData)}
            >
              <FallbackErrorLine error={refusal} />
              <ConfigDialogFooter onCancel={onClose} />
            </Form>
          </ErrorBoundary>
        )}
      </BaseConfigSection>
    </BaseConfigWrapper>
  );
}
