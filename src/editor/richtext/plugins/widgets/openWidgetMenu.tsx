/** Opens the add-widget menu for an editor, whose selection is the same again afterwards. */
import type { Editor } from 'hugerte';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';
import { AddWidgetMenu } from '../../../bar/AddWidgetMenu';
import { getSelectedBlock, selectBlock } from './insertBlock';
import { getWidgetMenuEntries } from './widgetMenuEntries';

const open = new WeakSet<Editor>();

export function openWidgetMenu(editor: Editor) {
  if (editor.removed || open.has(editor)) return;
  open.add(editor);
  const block = getSelectedBlock(editor);
  const container = domUtil.createEl('div', null, null, null, document.body);
  // After a choice the menu does not fade out: leaving, it would take the focus from the dialog that follows.
  const remove = () => {
    editor.off('remove', remove);
    open.delete(editor);
    safeUnmount(container);
    container.remove();
    selectBlock(editor, block);
  };
  editor.on('remove', remove);

  const buttons = getWidgetMenuEntries(remove, editor);
  mount(
    container,
    <BaseProviders>
      <ModalHost
        render={close => <AddWidgetMenu buttons={buttons} onCancel={close} />}
        onAfterClose={remove}
      />
    </BaseProviders>,
  );
}
