/** Opens a settings dialog in a modal. Each kind of dialog has one container in the page, which stays. */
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
  // The key replaces a modal that is still closing in this container.
  mount(
    container,
    <AppProviders key={nanoid()}>
      <ModalHost render={render} onAfterClose={afterClose} />
    </AppProviders>,
  );
}
