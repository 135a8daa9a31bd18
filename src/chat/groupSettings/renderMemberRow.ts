/** A participant's row in the group settings. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Member } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { groupName, name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { createGroupPic } from '../panel';
import type { MemberAction } from './GroupMembers';

const PICTURE_SIZE = 32;

/** Plain text. */
export const getMemberName = (member: Member) =>
  member.entityType === 'userGroup' ? groupName(member, true) : name(member);

/**
 * Encoding keeps the id within one path segment: "a/b" becomes /profile/a%2Fb.
 */
export const getProfilePath = ({ id }: Member) => `/profile/${encodeURIComponent(id)}`;

/**
 * The actions decide element and look. With none, the row is a plain div; with only openProfile, a
 * link with an arrow; with addAdmin as well, a link marked with-dialog. No click listener is
 * attached here, so the caller has to add one.
 */
export function renderMemberRow(member: Member, actions: MemberAction[]): HTMLElement {
  const hasProfile = actions.includes('openProfile');
  const hasDialog = actions.some(action => action !== 'openProfile');
  const className = classNames(
    `item member type-${member.entityType} with-avatar`,
    actions.length > 0 && `clickable ${hasDialog ? 'with-dialog' : 'with-arrow'}`,
  );
  // Spreading false adds no attributes, so a row without actions gets no href, role or tabindex
  // and cannot be focused by keyboard.
  const row = domUtil.createEl(hasProfile ? 'a' : 'div', className, null, {
    'data-member-id': member.id,
    ...(hasProfile && { href: getProfilePath(member), target: '_blank' }),
    ...(actions.length > 0 && { role: 'button', tabindex: 0 }),
  });
  // The presence of the admin link is what marks an administrator; its content is not read.
  const isAdmin = !!member.links?.admin;
  const info = domUtil.createEl('div', classNames('info', isAdmin && 'with-badge'));
  info.append(createTextEl('span', 'partner', getMemberName(member), { 'data-partner-id': member.id }));
  if (isAdmin)
    info.append(createTextEl('span', 'role', we.i18n.get('widget.chat.group-settings.admin.badge')));
  // User groups share a generic picture, as getUserPic is used for the other participants only.
  row.append(member.entityType === 'userGroup' ? createGroupPic() : getUserPic(member, PICTURE_SIZE), info);
  return row;
}
