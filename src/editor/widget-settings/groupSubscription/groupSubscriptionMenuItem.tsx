/** The entry of the add-widget menu for a new group subscription block. */
import type { Editor } from 'hugerte';
import { Lines } from '~/ui/icons/InlineIcons/Drawing';
import { createBlockMenuItem } from '../common/createBlockMenuItem';

export const groupSubscriptionMenuItem = (closeMenu: () => void, editor: Editor) =>
  createBlockMenuItem({
    editor,
    label: we.i18n.get('editor.toolbar.widgets.group-subscription'),
    icon: (
      <Lines width={28} height={28}>
        <circle cx="7" cy="6" r="2.8" />
        <path d="M1.8 15c.4-2.7 2.5-4.2 5.2-4.2.9 0 1.7.2 2.4.5M12 3.4a2.8 2.8 0 0 1 1.6 4.9" />
        <path d="m12 11 6.2 2.3-2.8 1.1-1.1 2.8z" />
      </Lines>
    ),
    containerId: 'group-subscription-config-modal-container',
    closeMenu,
    // The dynamic import keeps the dialog and the fields it needs out of the code that the menu
    // loads at first.
    async loadDialog() {
      const { GroupSubscriptionBlockConfig } = await import('./GroupSubscriptionBlockConfig');
      // `close` belongs to the opened dialog and is a different callback from `closeMenu`, which
      // is handed over separately above.
      return close => <GroupSubscriptionBlockConfig editor={editor} closeModal={close} />;
    },
  });
