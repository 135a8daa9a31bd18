/** The default row of the member picker, for results and selected entries. */
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { sanitize } from '~/ui/util/ui/html';
import { ROW_CLASS } from './Autocomplete';
import type { MemberItem } from './memberSources';

export const ITEM_ID_ATTRIBUTE = 'data-item-id';

export function renderMemberItem(
  item: MemberItem,
  markup: string,
  parent: ParentNode,
  { renderRemoveBtn = false, singleItemRender = false } = {},
): HTMLElement {
  const className = classNames(ROW_CLASS, singleItemRender && 'single-result');
  const content = sanitize(markup || item.title);
  const row = domUtil.createEl('div', className, content, { [ITEM_ID_ATTRIBUTE]: item.id });
  row.prepend(item.icon.cloneNode(true));
  if (renderRemoveBtn) {
    const title = we.i18n.get('plugin.add.add-user.remove');
    const attributes = { type: 'button', title, 'aria-label': title };
    row.append(createTextEl('button', 'we-icon action-item-remove', IconChar.cancel, attributes));
  }
  return parent.appendChild(row);
}
