/** Draws the mega menu among the pages; it stays there for the whole run. */
import { domUtil } from '~/foundation/app/domUtil';
import { mount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import uiUtil from '~/ui/util/ui';
import { MegaMenu } from '../desktop/MegaMenu';

export function renderMegaMenu(initialActiveMenuItemId?: string) {
  // It measures itself, so its place in the document comes first.
  const holder = domUtil.createEl('div', null, null, null, uiUtil.wrapperEl);
  mount(
    holder,
    <AppProviders>
      <MegaMenu initialActiveMenuItemId={initialActiveMenuItemId} />
    </AppProviders>,
  );
}
