/** The dialog for a clicked participant: profile and, for administrators, rights and removal. */

import { escapeText } from '~/foundation/app/markup';
import type { Member } from '~/foundation/server/records';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { openLink } from '~/ui/util/ui/openLink';
import { Dialog, type DialogItem } from '~/ui/widgets/dialog/Dialog';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { type GroupMembers, isMe, type MemberAction } from './GroupMembers';
import type { PanelHost } from './PanelHost';
import { getMemberName, getProfilePath } from './renderMemberRow';

/**
 * The texts for oneself differ: removing one's own membership is worded as leaving.
 */
function toItem(id: MemberAction, member: Member): DialogItem {
  const isOwn = isMe(member.id);
  // The Record type makes the compiler demand a text for each action, so a new MemberAction cannot
  // be forgotten here.
  const keys: Record<MemberAction, TextKey> = {
    openProfile: 'widget.chat.group-settings.profile',
    addAdmin: 'widget.chat.group-settings.admin.add',
    removeAdmin: isOwn
      ? 'widget.chat.group-settings.admin.remove.self'
      : 'widget.chat.group-settings.admin.remove',
    removeFromGroup: isOwn ? 'widget.chat.group-settings.leave' : 'widget.chat.group-settings.member.remove',
  };
  // Only the profile item in the admin panel carries a link; elsewhere choose() navigates instead.
  return {
    id,
    text: we.i18n.getMarkup(keys[id]),
    classes: id === 'removeFromGroup' ? ['negative'] : [],
    link: id === 'openProfile' && we.adminpanel ? getProfilePath(member) : undefined,
  };
}

/**
 * The result of getActions decides the path: no action does nothing, the profile alone opens
 * directly, anything more opens the selection dialog.
 */
export function openMemberActions(event: Event, member: Member, members: GroupMembers, host: PanelHost) {
  const actions = members.getActions(member);
  if (!actions.length) return;
  const hasOnlyProfile = actions.every(action => action === 'openProfile');
  // Returns before preventDefault, which leaves the browser's own handling of the click available
  // to openLink.
  if (hasOnlyProfile && we.adminpanel) return void openLink({ useDefault: true }, getProfilePath(member));
  // The row can be a link with target _blank; without this, the browser would also open the
  // profile in a new tab.
  event.preventDefault();
  event.stopPropagation();
  if (hasOnlyProfile) return void NavigationMgr.goTo(getProfilePath(member));

  // Serves as the lock too: while it is set, choose() ignores further clicks.
  let spinner: Spinner | undefined;
  const stopSpinner = () => {
    spinner?.wrapper.remove();
    spinner = undefined;
  };
  // After 'fail' the dialog stays open, and with the spinner cleared another action can be chosen.
  const onRemoved = (result: 'done' | 'fail') => {
    stopSpinner();
    if (result === 'fail') return;
    dialog.hide();
    new Growl(we.i18n.get('widget.chat.group-settings.member.removed'), { type: 'success' });
  };
  const choose = (_event?: Event, action?: string) => {
    if (spinner) return;
    if (action === 'openProfile') {
      dialog.hide();
      // The dialog is hidden first and navigation follows 50 ms later. In the admin panel the
      // item's own link does this.
      if (!we.adminpanel) setTimeout(() => NavigationMgr.goTo(getProfilePath(member)), 50);
      return;
    }
    // Leaving goes to the host before a spinner starts, because exit() asks for confirmation
    // itself.
    if (action === 'removeFromGroup' && isMe(member.id)) return host.exit('leave');
    // Puts the spinner into the chosen item, or into the dialog if that item is not found.
    const parent = dialog.widget.querySelector(`[select-item-id="${action}"]`) ?? dialog.widget;
    spinner = new Spinner({ parent }, { radius: 4, length: 3 });
    if (action === 'removeFromGroup') return host.changeMemberCallback(member.id, 'remove', onRemoved);
    const call = action === 'addAdmin' ? members.promote(member) : members.demote(member);
    // Changing rights closes the dialog on either outcome, unlike a failed removal; the host then
    // reports the error or reacts to the new rights.
    call
      ?.always(dialog.hide)
      .done(() => host.onRightsChanged())
      .fail(error => host.reportError(error));
  };
  // The callbacks above refer to this constant, so they may run only after the constructor has
  // returned. The headline is escaped because getMemberName gives plain text.
  const dialog: Dialog = new Dialog(
    {
      type: 'select',
      cssClass: 'group-chat-actions',
      headline: escapeText(getMemberName(member)),
      autoHide: false,
      items: actions.map(action => toItem(action, member)),
    },
    choose,
    () => dialog.hide(),
  );
}
