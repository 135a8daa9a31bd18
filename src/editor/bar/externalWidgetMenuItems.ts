/** Entries of the add-widget menu for external blocks. */
import type { Editor } from 'hugerte';
import { blockRegistry } from '~/content/blocks/blockCatalogue';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { trackContent } from '../richtext/trackContent';
import type { WidgetMenuItem } from './WidgetMenuItem';

export const externalWidgetMenuItems = (closeMenu: () => void, editor: Editor): WidgetMenuItem[] =>
  blockRegistry.getExternalBlocks().map(definition => {
    // An empty label is replaced too, so the entry and the dialog have a name.
    const label = definition.label || we.i18n.get('editor.toolbar.widgets.unnamed');
    return {
      label,
      ariaLabel: label,
      type: 'externalSVG',
      iconUrl: definition.iconUrl,
      onClick() {
        closeMenu();
        // Called before the import starts but asked only once the module has loaded, because the
        // editor may have changed meanwhile. `reportLoadFailure` handles a failed import, not
        // errors from opening the block.
        const canOpen = trackContent(editor);
        import('../widget-settings/schemaForm/ExternalBlockConfig').then(
          ({ openNewExternalBlock }) => canOpen() && openNewExternalBlock(editor, definition, label),
          reportLoadFailure,
        );
      },
    };
  });
