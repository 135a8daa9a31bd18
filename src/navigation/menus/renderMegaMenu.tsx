/** Renders the mega menu. It is never removed. */
import { Provider } from 'react-redux';
import { mount } from '~/foundation/state/dom/mount';
import { store } from '~/foundation/state/store/store';
import { BaseProviders } from '~/ui/BaseProviders';
import uiUtil from '~/ui/util/ui';
import { MegaMenu } from '../desktop/MegaMenu';
import './navUtil';

export function renderMegaMenu(initialActiveMenuItemId?: string) {
  const holder = document.createElement('div');
  // Attached before mounting, because the menu measures itself, and before the page, so that the Tab key reaches it first.
  uiUtil.wrapperEl.prepend(holder);
  mount(
    holder,
    <BaseProviders>
      <Provider store={store}>
        <MegaMenu initialActiveMenuItemId={initialActiveMenuItemId} />
      </Provider>
    </BaseProviders>,
  );
}
