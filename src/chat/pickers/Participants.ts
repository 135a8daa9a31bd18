/** The selected entries of the contact picker. Initially selected ones cannot be deselected. */
import type { Group, User } from '~/foundation/server/records';

export type ParticipantType = 'user' | 'userGroup';
export type ParticipantSelection = Record<string, { type: ParticipantType }>;

export class Participants {
  /** The records of all rendered rows. */
  readonly users = new Map<string, User>();
  readonly groups = new Map<string, Group>();
  private readonly disabled: Set<string>;
  /** A map, since an object would put number-like ids first. */
  private readonly selected: Map<string, ParticipantType>;

  constructor(initial: ParticipantSelection = {}) {
    this.selected = new Map(Object.entries(initial).map(([id, { type }]) => [id, type]));
    this.disabled = new Set(this.selected.keys());
  }

  get size() {
    return this.selected.size;
  }

  isSelected = (id: string) => this.selected.has(id);
  isDisabled = (id: string) => this.disabled.has(id);

  toggle(id: string) {
    if (!this.selected.delete(id)) this.selected.set(id, this.groups.has(id) ? 'userGroup' : 'user');
  }

  getIDs(type: ParticipantType): string[] {
    return [...this.selected.keys()].filter(id => this.selected.get(id) === type);
  }

  getSummary(): string {
    const [users, groups] = [this.getIDs('user').length, this.getIDs('userGroup').length];
    if (users && groups) return we.i18n.get('widget.chat.contacts.group.info.with.groups', [users, groups]);
    if (groups) return we.i18n.get('widget.chat.contacts.group.info.only.groups', groups);
    return we.i18n.get('widget.chat.contacts.group.info', users);
  }
}
