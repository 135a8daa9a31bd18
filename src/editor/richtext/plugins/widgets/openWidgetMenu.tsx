/** Opens the add-widget menu of an editor, and restores the selection afterwards. */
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
  // Removed without fading out, because it would otherwise take the focus from the dialog that follows.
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
