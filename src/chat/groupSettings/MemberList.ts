/** The participants section of the group settings, with the picker that adds more. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Member } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Contacts } from '../pickers/Contacts';
import type { GroupMembers } from './GroupMembers';
import { openMemberActions } from './openMemberActions';
import type { PanelHost } from './PanelHost';
import { renderMemberRow } from './renderMemberRow';
import { createButtonRow, createSection, markEnds } from './sections';

/**
 * Shows the first few members, up to this count, until the user expands the list, and opens the
 * actions of a member or the picker for more. Rows are rebuilt from GroupMembers by render, which
 * the host calls after a change. The picker does not touch GroupMembers itself: it reports to the
 * host, which sends the request and then redraws this list.
 */
const COLLAPSED_COUNT = 5;

export class MemberList {
  readonly widget = createSection('members', we.i18n.get('widget.chat.group-settings.member'));
  private readonly list = domUtil.createEl('div', 'member-list', null, null, this.widget);
  private readonly showAllLink = createButtonRow(
    'ma-list-descr group-chat-settings-more-members',
    we.i18n.get('widget.chat.group-settings.show-all'),
    () => this.expand(),
  );
  /**
   * Created once and reused by later renders, which leave it out when the user is no
   * administrator.
   */
  private readonly addRow = this.renderAddRow();

  constructor(
    private readonly members: GroupMembers,
    private readonly host: PanelHost,
    public showAll = false,
  ) {
    this.render();
  }

  render() {
    const { all, adminMode } = this.members;
    // Must be read before the rows are replaced. It is -1 if the focus is elsewhere, and then no
    // row is focused at the end.
    const focused = [...this.list.children].indexOf(document.activeElement as Element);
    // Of 8 members, 5 are shown and the link for the rest appears; with exactly 5 there is no
    // link.
    const shown = this.showAll ? all : all.slice(0, COLLAPSED_COUNT);
    const rows = markEnds([
      ...(adminMode ? [this.addRow] : []),
      ...shown.map(member => this.renderRow(member)),
    ]);
    this.widget.classList.toggle('no-action', !adminMode && !App.isMobile);
    this.list.replaceChildren(...rows);
    // Appending an element that is already there moves it, so the link never appears twice.
    if (shown.length < all.length) this.widget.append(this.showAllLink);
    else this.showAllLink.remove();
    // If the last of 6 rows had the focus and one is removed, index 5 becomes 4, the new last row.
    rows[Math.min(focused, rows.length - 1)]?.focus();
  }

  private expand() {
    // The add row counts too: with it and 5 members the result is 6, which is the index of the
    // sixth member after the render. The clicked link may be gone by then, so the focus moves
    // there.
    const firstNew = this.list.childElementCount;
    this.showAll = true;
    this.render();
    (this.list.children[firstNew] as HTMLElement | undefined)?.focus({ preventScroll: true });
  }

  private renderRow(member: Member) {
    const row = renderMemberRow(member, this.members.getActions(member));
    row.addEventListener('click', event => openMemberActions(event, member, this.members, this.host));
    return row;
  }

  private renderAddRow() {
    const row = createButtonRow('item with-arrow edit-members', '', () => this.openPicker());
    row.append(
      createTextEl('span', 'icon we-icon we-icon-p', IconChar.invite, { 'aria-hidden': true }),
      createTextEl('span', 'desc', `${we.i18n.get('widget.chat.group-settings.edit')} ...`),
    );
    return row;
  }

  private openPicker() {
    const { conversation, all } = this.members;
    const picker = new Contacts({
      installationID: conversation.installationID,
      headless: !App.isMobile,
      editMode: true,
      groupMode: true,
      renderMe: true,
      changeMemberCallback: (...change) => this.host.changeMemberCallback(...change),
    });
    // Becomes an object keyed by ID, such as tim with the type 'user', which is also the type
    // assumed when a record has none.
    const selected = all.map(({ id, entityType: type = 'user' }) => [id, { type }]);
    picker.show({ selectedUserIDs: Object.fromEntries(selected), skipDispose: true });
    // On a desktop the picker is headless, so its widget goes into a dialog, and hiding that
    // dialog disposes the picker.
    if (App.isMobile) return;
    new Dialog({
      type: 'alert',
      cssClass: 'chat-group-settings-add',
      headline: we.i18n.get('widget.chat.group-settings.edit'),
      content: picker.getWidget(),
      okButtonText: we.i18n.get('widget.chat.group-settings.edit.back'),
      submitByButton: true,
      onHide: () => picker.dispose(),
    });
  }
}
