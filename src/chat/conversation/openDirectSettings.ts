/** The actions of a direct conversation: the partner's profile, muting and archiving. */
import { App } from '~/foundation/app/App';
import type { DeferredPromise } from '~/foundation/app/Deferred';
import { escapeText } from '~/foundation/app/markup';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Dialog, type DialogItem } from '~/ui/widgets/dialog/Dialog';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { type ConversationEntity, getConversationName, getPartnerID } from '../ConversationEntity';

const STATUS_ACTIONS = ['mute', 'unmute', 'archive', 'unarchive'] as const;

/** `reload` is called after a status change; the dialog stays open until it has finished. */
export function openDirectSettings(conversation: ConversationEntity, reload: () => DeferredPromise<unknown>) {
  const partnerID = getPartnerID(conversation);
  // The fallback only keeps the path well-formed: without a partner ID the profile item is not
  // added, so the path is not offered.
  const profilePath = `/profile/${encodeURIComponent(partnerID ?? 'me')}`;
  // Only actions that the status has a link for are offered. The action name serves as item ID, as
  // link name and as the end of the translation key.
  const items: DialogItem[] = STATUS_ACTIONS.filter(action =>
    linksStore.hasAction(conversation.status, action),
  ).map(action => ({ id: action, text: we.i18n.get(`widget.chat.direct.action.${action}`) }));
  if (partnerID && !App.getWhitelabelOption('disableProfile'))
    items.unshift({
      id: 'openProfile',
      text: we.i18n.get('widget.chat.group-settings.profile'),
      link: profilePath,
    });

  // Blocks a second status change while one is running. It is reset only on failure; after a
  // success it stays set, as the dialog closes once the reload has ended.
  let isBusy = false;
  const changeStatus = (action: string) => {
    const item = dialog.widget.querySelector(`[select-item-id="${action}"]`);
    // When busy, or when performAction returns nothing, the click has no effect and the item keeps
    // its look.
    const call = !isBusy && linksStore.performAction(conversation.status, action);
    if (!call) return;
    isBusy = true;
    item?.classList.add('disabled');
    const spinner = item && new Spinner({ parent: item }, { radius: 4, length: 3 });
    // The dialog closes even if the reload fails, since the status change itself has succeeded by
    // then. A failed change instead restores the item, so that the user can choose it again.
    call
      .done(() => reload().always(dialog.hide))
      .fail(error => {
        isBusy = false;
        item?.classList.remove('disabled');
        spinner?.wrapper.remove();
        defaultOnError(error);
      });
  };
  const openProfile = (event?: Event) => {
    dialog.hide();
    // On a desktop the dialog follows the item's link.
    if (!App.isMobile) return;
    event?.preventDefault();
    // On mobile the link's own navigation is prevented, and the app goes to the profile 50
    // milliseconds after the dialog was told to hide.
    setTimeout(() => NavigationMgr.goTo(profilePath), 50);
  };

  // The functions above refer to this constant before it is assigned. That works because they run
  // only when an item is chosen, so none of them may be called earlier.
  const dialog: Dialog = new Dialog(
    {
      type: 'select',
      cssClass: 'direct-chat-actions',
      headline: escapeText(getConversationName(conversation)),
      autoHide: false,
      items,
    },
    (event, id = '') => (id === 'openProfile' ? openProfile(event) : changeStatus(id)),
    () => dialog.hide(),
  );
}
