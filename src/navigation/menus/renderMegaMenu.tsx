/** Renders the mega menu. It is never removed. */
import { Provider } from 'react-redux';
import { domUtil } from '~/foundation/app/domUtil';
import { mount } from '~/foundation/state/dom/mount';
import { store } from '~/foundation/state/store/store';
import { BaseProviders } from '~/ui/BaseProviders';
import uiUtil from '~/ui/util/ui';
import { MegaMenu } from '../desktop/MegaMenu';
import './navUtil';

export function renderMegaMenu(initialActiveMenuItemId?: string) {
  // Attached before mounting, because the menu measures itself.
  const holder = domUtil.createEl('div', null, null, null, uiUtil.wrapperEl);
  mount(
    holder,
    <BaseProviders>
      <Provider store={store}>
        <MegaMenu initialActiveMenuItemId={initialActiveMenuItemId} />
      </Provider>
    </BaseProviders>,
  );
}
