/** The selected entries of the member picker, and the changes compared with the initial ones. */
import type { MemberEntity, MemberItem } from './memberSources';

export interface SelectionChanges {
  added: string[];
  removed: string[];
}

const getIDs = (items: MemberItem[]) => items.map(({ id }) => id);

export class MemberSelection {
  items: MemberItem[];
  private previous: MemberItem[];
  private applied: MemberItem[];

  constructor(private readonly initial: MemberItem[]) {
    this.items = this.previous = this.applied = initial;
  }

  get ids() {
    return getIDs(this.items);
  }

  groupBySource() {
    const groups: Record<string, MemberEntity[]> = {};
    for (const { handlerType, entity } of this.items)
      groups[handlerType] = [...(groups[handlerType] ?? []), entity];
    return groups;
  }

  applyChanges() {
    this.previous = this.applied;
    this.applied = this.items;
  }

  hasChanges() {
    const { previous, applied } = this;
    return previous.length !== applied.length || applied.some(item => !previous.includes(item));
  }

  getChanges(): SelectionChanges {
    const [before, now] = [getIDs(this.initial), getIDs(this.applied)];
    return { added: now.filter(id => !before.includes(id)), removed: before.filter(id => !now.includes(id)) };
  }
}
