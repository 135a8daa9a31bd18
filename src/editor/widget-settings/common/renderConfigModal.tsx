/** Opens a settings dialog in a modal. Each type of dialog has a single container, which stays in the page. */
import { nanoid } from 'nanoid';
import type { ReactNode } from 'react';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';

export function renderConfigModal(
  containerId: string,
  render: (close: () => void) => ReactNode,
  onAfterClose?: () => void,
) {
  const container =
    document.getElementById(containerId) ??
    domUtil.createEl('div', null, null, { id: containerId }, document.body);
  const afterClose = () => {
    safeUnmount(container);
    onAfterClose?.();
  };
  // A new key replaces a modal that is still closing in this container.
  mount(
    container,
    <AppProviders key={nanoid()}>
      <ModalHost render={render} onAfterClose={afterClose} />
    </AppProviders>,
  );
}
