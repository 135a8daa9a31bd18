/** The last section of the group settings: mute, archive, leave and delete. */
import type { DeferredPromise } from '~/foundation/app/Deferred';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { GroupMembers } from './GroupMembers';
import { createButtonRow, createSection, markEnds } from './sections';

/**
 * Offers a button row for an action only if the conversation carries the link for it, and passes
 * clicks to the handlers of the owner. Status rows depend on conversation.status and keep the
 * order of this array, while leave and delete depend on conversation.links. A handler that returns
 * a request locks the rows until that request settles.
 */
const STATUS_ACTIONS = ['unmute', 'mute', 'archive', 'unarchive'] as const;
export type StatusAction = (typeof STATUS_ACTIONS)[number];

interface ActionHandlers {
  changeStatus(action: StatusAction): DeferredPromise<unknown> | undefined;
  exit(action: 'leave' | 'delete'): void;
}

export class ActionList {
  readonly widget = createSection('misc-actions');

  constructor({ conversation, adminMode }: GroupMembers, handlers: ActionHandlers) {
    const rows = STATUS_ACTIONS.filter(action => linksStore.hasAction(conversation.status, action)).map(
      action =>
        this.renderRow(action, we.i18n.get(`widget.chat.group-settings.status.${action}`), () =>
          handlers.changeStatus(action),
        ),
    );
    for (const action of adminMode ? (['leave', 'delete'] as const) : (['leave'] as const)) {
      const text = we.i18n.get(`widget.chat.group-settings.${action}`);
      // The void makes the handler return undefined, so an exit row gets no spinner and locks
      // nothing.
      if (conversation.links?.[action])
        rows.push(this.renderRow(action, text, () => void handlers.exit(action)));
    }
    this.widget.append(...markEnds(rows));
  }

  /** While its request runs, the row shows a spinner and all rows are disabled. */
  private renderRow(name: string, text: string, run: () => DeferredPromise<unknown> | undefined) {
    const row = createButtonRow(`item action-${name}${name === 'delete' ? '' : ' with-loader'}`, text, () => {
      // Disabling is only a class on the row, so this check is what stops a second click from
      // starting another request. If run returns undefined, nothing was sent and the rows stay
      // usable.
      const request = !row.matches('.disabled') && run();
      if (!request) return;
      const spinner = new Spinner({ parent: row }, { radius: 4, length: 3 });
      this.setDisabled(true);
      // Runs after a failure too, otherwise the rows would stay locked.
      request.always(() => {
        spinner.wrapper.remove();
        this.setDisabled(false);
      });
    });
    return row;
  }

  private setDisabled(isDisabled: boolean) {
    for (const row of this.widget.children) row.classList.toggle('disabled', isDisabled);
  }
}
