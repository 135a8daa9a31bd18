/** Registers the menus and settings dialogs of widgets and blocks. Only the menu is loaded with this module. */
import { ContentBlockUtil } from '~/content/blocks/ContentBlockUtil';
import { setWidgetSettings } from '~/content/widgetSettings';
import { getShortType } from '~/content/widgets/widgetMarkup';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { blockDialogs } from './blockDialogs';
import { LazyBlockConfig } from './LazyBlockConfig';
import { renderWidgetOverlayMenu } from './overlayMenu/WidgetOverlayMenu';
import { widgetDialogs } from './widgetDialogs';

/** Must be inserted into the editor's frame. */
export { default as overlayMenuStyles } from './overlayMenu/widgetOverlayMenu.css?inline';

/** `canOpen` is called when the picker has loaded. */
export const openAnimationModal = (
  onSubmit: (type: string) => void,
  type?: string,
  onCancel?: () => void,
  canOpen = () => true,
) =>
  import('./animation/AnimationPicker').then(
    picker => canOpen() && picker.showAnimationPicker(onSubmit, type, onCancel),
    reportLoadFailure,
  );

export const openPersonalizationModal = (
  onInsert: (placeholder: string) => void,
  onCancel?: () => void,
  canOpen = () => true,
) =>
  import('./personalization/PersonalizationPicker').then(
    picker => canOpen() && picker.showPersonalizationPicker(onInsert, onCancel),
    reportLoadFailure,
  );

/** External blocks have a schema instead of a dialog. */
const loadSchemaForm = async () => (await import('./schemaForm/ExternalBlockConfig')).ExternalBlockConfig;

export function installWidgetSettings() {
  setWidgetSettings({
    renderWidgetOverlayMenu,
    openAnimationModal,
    openWidgetDialog: request =>
      widgetDialogs[getShortType(request.widget.fullName)]?.(request).catch(reportLoadFailure),
    renderBlockConfig(block, close) {
      const load = blockDialogs[block.blockName] ?? ('updateBlock' in block ? loadSchemaForm : undefined);
      const editor = ContentBlockUtil.getEditor(block);
      return load && <LazyBlockConfig load={load} block={block} editor={editor} closeModal={close} />;
    },
  });
}
