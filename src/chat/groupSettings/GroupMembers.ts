/** The participants of a group conversation and its administrators, and the requests that change them. */
import { App } from '~/foundation/app/App';
import type { ApiCall } from '~/foundation/server/api/call';
import type { Member } from '~/foundation/server/records';
import type { ConversationEntity } from '../ConversationEntity';

/**
 * Decides which actions a member row may offer, and applies a change to the local records only
 * after the backend has accepted it. The links on a member say what the backend permits, and
 * adminCount adds the rule that a group keeps an administrator. The count starts from adminIDs and
 * is then adjusted by remove, promote and demote, so it can differ from the length of adminIDs
 * later.
 */
export type MemberAction = 'openProfile' | 'addAdmin' | 'removeAdmin' | 'removeFromGroup';

export const isMe = (id: string) => id === we.authMgr.getUser()?.id;

export class GroupMembers {
  adminCount: number;

  constructor(
    readonly conversation: ConversationEntity,
    /** Set to false when the user gives up the administrator rights. */
    public adminMode: boolean,
  ) {
    this.adminCount = conversation.adminIDs?.length ?? 0;
  }

  get all(): Member[] {
    return this.conversation.participants.data;
  }

  get isLastAdmin() {
    return this.adminMode && this.adminCount === 1;
  }

  getActions({ id, entityType, links = {} }: Member): MemberAction[] {
    if (!id) return [];
    const hasProfile = entityType === 'user' && !App.getWhitelabelOption('disableProfile');
    const actions: MemberAction[] = hasProfile ? ['openProfile'] : [];
    if (!this.adminMode) return actions;
    if (links.promote) actions.push('addAdmin');
    if (links.demote && this.adminCount > 1) actions.push('removeAdmin');
    // With adminCount at 1, the member with an admin link cannot be removed; at 2, either
    // administrator can. The user's own row also needs the leave link of the conversation.
    const mustStay = (links.admin && this.adminCount <= 1) || (isMe(id) && !this.conversation.links?.leave);
    return mustStay ? actions : [...actions, 'removeFromGroup'];
  }

  add(id: string): ApiCall<unknown> {
    return we.api.addParticipant(this.conversation.id, id).done(member => {
      // Dropping a record with the same ID first keeps a repeated addition from listing the member
      // twice.
      const others = this.all.filter(other => other.id !== id);
      this.replaceAll(member.entityType === 'userGroup' ? [member, ...others] : [...others, member]);
    });
  }

  remove(id: string): ApiCall<unknown> {
    return we.api.removeParticipant(this.conversation.id, id).done(() => {
      // The record must be looked up before the next statement drops it, or the count would stay
      // too high.
      if (this.all.find(member => member.id === id)?.links?.admin) this.adminCount -= 1;
      this.replaceAll(this.all.filter(member => member.id !== id));
    });
  }

  promote({ id, links }: Member): ApiCall<unknown> | undefined {
    if (!links?.promote) return undefined;
    return we.api.followLink<Member>(links.promote).done(promoted => {
      this.adminCount += 1;
      this.replaceAll(this.all.map(member => (member.id === id ? promoted : member)));
      // When loaded, the only administrator had no link to give up the rights.
      const own = this.findOwnRecord()?.links;
      // Going from 1 to 2 administrators makes it possible to step down, so the missing link is
      // derived from the admin link. An existing demote link is kept.
      if (this.adminCount === 2 && own?.admin) own.demote ??= { href: own.admin.href, method: 'DELETE' };
    });
  }

  demote(member: Member): ApiCall<unknown> | undefined {
    const { admin: _admin, demote, ...links } = member.links ?? {};
    if (!demote) return undefined;
    return we.api.followLink(demote).done(() => {
      this.adminCount -= 1;
      // Edits the record in place: without admin and demote, but with promote, the next getActions
      // offers addAdmin instead of removeAdmin.
      member.links = { ...links, promote: { href: demote.href, method: 'POST' } };
      if (isMe(member.id)) this.adminMode = false;
    });
  }

  private findOwnRecord() {
    const { adminIDs = [] } = this.conversation;
    const soleAdminID = adminIDs.length === 1 ? adminIDs[0] : undefined;
    return this.all.find(({ id }) => isMe(id)) ?? this.all.find(({ id }) => id === soleAdminID);
  }

  private replaceAll(members: Member[]) {
    this.conversation.participants.data = members;
  }
}
