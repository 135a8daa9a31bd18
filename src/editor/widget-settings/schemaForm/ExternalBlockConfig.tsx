/** Connects external blocks with the schema-driven form, for existing and new blocks. */
import type { Editor } from 'hugerte';
import type { BlockDefinition } from '~/content/blocks/BlockDefinition';
import { blockRegistry } from '~/content/blocks/blockCatalogue';
import { type ExternalBlockConfig, externalBlockMarkup } from '~/content/blocks/external/blockConfig';
import type { ExternalBlockBaseClass } from '~/content/blocks/external/ExternalBlockBase';
import { insertBlock } from '../../richtext/plugins/widgets/insertBlock';
import type { BlockConfigProps } from '../common/BlockConfig';
import { renderConfigModal } from '../common/renderConfigModal';
import { WidgetSettingsForm } from './WidgetSettingsForm';

export function ExternalBlockConfig({ block: element, closeModal }: BlockConfigProps) {
  const block = element as InstanceType<ExternalBlockBaseClass>;
  const definition = blockRegistry.getExternalBlocks().find(({ name }) => name === block.blockName);
  const attributes = block.parseAttributes();
  const save = (values: ExternalBlockConfig, isChanged: boolean) => {
    // The form omits cleared values.
    const cleared = Object.keys(attributes).map(name => [name, undefined]);
    if (isChanged) block.updateBlock({ ...Object.fromEntries(cleared), ...values });
    closeModal();
  };
  return (
    <WidgetSettingsForm
      label={definition?.label}
      title={block.widgetTitle}
      deviceVisibility={block.deviceVisibility}
      groupVisibilityOnlyIf={block.groupVisibilityOnlyif}
      widgetAttributes={attributes}
      schema={definition?.configurationSchema}
      uiSchema={definition?.uiSchema}
      onSubmit={save}
      onClose={closeModal}
    />
  );
}

export function openNewExternalBlock(editor: Editor, definition: BlockDefinition, label: string) {
  renderConfigModal('external-widget-config-modal-container', close => (
    <WidgetSettingsForm
      label={label}
      schema={definition.configurationSchema}
      uiSchema={definition.uiSchema}
      onSubmit={values => {
        insertBlock(editor, externalBlockMarkup(definition.name, values));
        close();
      }}
      onClose={close}
    />
  ));
}
