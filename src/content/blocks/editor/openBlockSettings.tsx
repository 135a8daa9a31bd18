/** Opens a block's settings dialog in the app's own document, so that it stays open when the block is replaced. */
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';
import type { ContentBlockElement } from '../ContentBlockElement';

const open = new WeakSet<Element>();

export function openBlockSettings(block: ContentBlockElement) {
  if (open.has(block)) return;
  open.add(block);
  const container = document.createElement('div');
  const onAfterClose = () => {
    open.delete(block);
    queueMicrotask(() => unmount(container));
  };
  mount(
    container,
    <AppProviders>
      <ModalHost render={close => block.renderConfig(close)} onAfterClose={onAfterClose} />
    </AppProviders>,
  );
}
