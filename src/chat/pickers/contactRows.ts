/** The rows of the contact picker. Names are inserted as text. */
import { domUtil } from '~/foundation/app/domUtil';
import type { User } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { createGroupPic } from '../panel';
import type { MemberItem } from './memberSources';

const PICTURE_SIZE = 36;

function renderRow(attributes: Record<string, string>, picture: Element, title: string, meta = '') {
  const row = domUtil.createEl('div', 'item user clickable with-avatar', null, {
    tabindex: 0,
    ...attributes,
  });
  const info = domUtil.createEl('p', classNames('info', meta && 'with-meta'));
  info.append(createTextEl('strong', '', title));
  if (meta) info.append(createTextEl('small', 'meta', meta));
  const mark = createTextEl('span', 'we-icon selected-icon', IconChar.checkmark, { 'aria-hidden': true });
  row.append(picture, info, mark);
  return row;
}

export function renderUserRow(user: User, role: 'checkbox' | 'option'): HTMLElement {
  const meta = [user.location, user.department, user.position].map(toPlainText);
  const title = name(user, '', { wrapParameter: true });
  const picture = getUserPic(user, PICTURE_SIZE);
  return renderRow({ 'data-user-id': user.id, role }, picture, title, meta.filter(Boolean).join(' - '));
}

export const renderGroupRow = ({ id, title }: MemberItem): HTMLElement =>
  renderRow({ 'data-group-id': id, role: 'checkbox' }, createGroupPic(), toPlainText(title));
