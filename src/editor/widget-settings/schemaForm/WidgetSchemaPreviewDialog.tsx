/** A tool for developers of external blocks: shows the settings form of a typed schema. Not translated. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { string } from 'yup';
import { createTextEl } from '~/ui/util/elements';
import { renderConfigModal } from '../common/renderConfigModal';
import { ConfigTextareaField } from '../fields/ConfigTextareaField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ConfigForm } from '../form/ConfigForm';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { BaseActionButton, BaseConfigFooter } from '../layout/frame';
import { WidgetSettingsForm } from './WidgetSettingsForm';

/** Kept when the dialog closes, because a changed UI schema takes effect only when the form is opened again. */
let lastValues = { widgetTag: 'dummy-widget', formSchema: '{}', uiSchema: '{}' };

const json = () =>
  string().test((text = '', { createError }) => {
    try {
      JSON.parse(text);
      return true;
    } catch (error) {
      return createError({ message: `Invalid JSON ${(error as Error).name}` });
    }
  });

const createSchema = () => ({
  widgetTag: string().matches(/^[a-z][a-z\d]+-[a-z\-\d]*[a-z\d]$/, 'Invalid widget tag'),
  formSchema: json(),
  uiSchema: json(),
});

const parseSchemas = ({ formSchema, uiSchema }: typeof lastValues) => ({
  schema: JSON.parse(formSchema) ?? {},
  uiSchema: JSON.parse(uiSchema) ?? {},
});

export function WidgetSchemaPreviewDialog({ onClose }: { onClose: () => void }) {
  const [schemas, setSchemas] = useState(() => parseSchemas(lastValues));
  const update = (values: typeof lastValues) => {
    lastValues = values;
    setSchemas(parseSchemas(values));
  };
  return (
    <WidgetSettingsForm label="DEV Dialog" {...schemas} onSubmit={onClose} onClose={onClose}>
      <SchemaEditor>
        <ConfigForm initialValues={lastValues} createSchema={createSchema} onSubmit={update}>
          <ConfigSection title="Widget Schema">
            <ConfigFormRow label="Widget Tag">
              <ConfigTextField name="widgetTag" data-testid="widgetTag" />
            </ConfigFormRow>
            <ConfigFormRow label="Form Schema">
              <ConfigTextareaField name="formSchema" data-testid="formSchema" rows={10} cols={50} />
            </ConfigFormRow>
            <ConfigFormRow label="UI Schema" noColon>
              <ConfigTextareaField name="uiSchema" data-testid="uiSchema" rows={10} cols={50} />
            </ConfigFormRow>
            <BaseConfigFooter>
              <BaseActionButton type="submit">Update</BaseActionButton>
            </BaseConfigFooter>
          </ConfigSection>
        </ConfigForm>
      </SchemaEditor>
    </WidgetSettingsForm>
  );
}

export const openSchemaPreview = () =>
  renderConfigModal('widget-schema-preview-container', close => (
    <>
      <h2>modal</h2>
      <WidgetSchemaPreviewDialog onClose={close} />
    </>
  ));

/** Makes the dialog available on every page, with a button and Ctrl+Shift+T. */
export function installSchemaPreview() {
  document.addEventListener('keydown', ({ code, ctrlKey, shiftKey }) => {
    if (code === 'KeyT' && ctrlKey && shiftKey) openSchemaPreview();
  });
  const button = createTextEl('button', 'default', 'Open Configuration Dialog', {
    type: 'button',
    style: 'position: absolute; z-index: 500; top: 100px; left: 10px; width: 300px;',
  });
  button.addEventListener('click', openSchemaPreview);
  document.body.append(button);
}

const SchemaEditor = styled.div`
  textarea {
    font-family: monospace;
    font-size: 13px;
  }
`;
