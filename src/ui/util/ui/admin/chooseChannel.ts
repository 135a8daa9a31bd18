/** Asks for the channel of a new post and opens the editor for it. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { escapeText } from '~/foundation/app/markup';
import type { Channel } from '~/foundation/server/records';
import { Dialog, type DialogItem } from '../../../widgets/dialog/Dialog';
import { Spinner } from '../../../widgets/spinner/Spinner';
import { defaultOnError } from '../feedback';
import { _openAdminLink, toWebLink } from './adminLink';
import { describeNewPost, getChannelTitle, getCreateText, mayContribute } from './newPost';

/** Opens the editor without asking, when there is only one channel. */
function writeInto(channel: Channel) {
  // The record is spread first below, so the properties after it win: link gets the minimalUI
  // parameter, while fullEditorLink keeps the plain path.
  const record = describeNewPost(channel);
  // The parameter is joined with & in the native app and with ? elsewhere, so this relies on
  // toWebLink returning a link that already has a query in the native app only.
  const link = toWebLink(record.link as string);
  _openAdminLink({
    ...record,
    link: `${link}${App.isNative ? '&' : '?'}minimalUI=true${we.simulated ?? ''}`,
    text: we.i18n.get('feed.create'),
    textLong: getCreateText(),
    label: getChannelTitle(channel),
  });
}

/**
 * Runs from onHide once the user has picked a channel. The link stays as describeNewPost built it,
 * unlike in writeInto.
 */
function writeIntoChosen(channel: Channel) {
  const title = getChannelTitle(channel);
  _openAdminLink({ ...describeNewPost(channel), text: title, label: title, noIcon: true });
}

/**
 * The id has to be the channel's own, because the dialog's handler finds the channel by it. The
 * text is escaped, the label is the plain title.
 */
const toItem = (channel: Channel): DialogItem => {
  const title = getChannelTitle(channel);
  return { id: channel.id, text: escapeText(title), label: title };
};

/**
 * Choosing this item does nothing: the handler searches the offered channels, and there are none
 * while it is shown.
 */
function getLoadingItem(): DialogItem {
  const el = document.createElement('div');
  new Spinner({ parent: el });
  return { id: 'loading', el, classes: ['disabled'] };
}

function getBlankSlate(): DialogItem {
  const el = document.createElement('div');
  const key = 'feed.create.select-channel.blank-slate';
  const canSubscribe = FlagMgr.has(FeatureFlag.PREVIEW_CHANNEL_SUBSCRIPTIONS);
  el.textContent = we.i18n.get(canSubscribe ? `${key}.subscriptions` : key);
  return { id: 'blank-slate', el, classes: ['blank-slate', 'disabled'] };
}

/** If `channels` has none to offer, those of the news page are loaded while the dialog is open. */
export function chooseChannel(channels: Channel[], menuItemID?: string) {
  // Reassigned after loading; the handler of the dialog reads the variable at the time of the
  // choice, so it also finds channels loaded later.
  let offered = channels.filter(mayContribute);
  if (offered.length === 1) return writeInto(offered[0]);

  // Set by a choice or by the loaded data and run in onHide, so the editor opens only when the
  // dialog goes away. It stays undefined if the user just closes the dialog.
  let openEditor: (() => void) | undefined;
  let isOpen = true;
  const headline = we.i18n.get('feed.create.select-channel.headline');
  const dialog = new Dialog(
    {
      type: 'select',
      headline: offered.length ? headline : we.i18n.get('feed.create.select-channel.headline.loading'),
      items: offered.length ? offered.map(toItem) : [getLoadingItem()],
      onHide() {
        isOpen = false;
        openEditor?.();
      },
    },
    (_event, itemId) => {
      const chosen = offered.find(({ id }) => id === itemId);
      if (chosen) openEditor = () => writeIntoChosen(chosen);
    },
  );
  if (offered.length || !menuItemID) return;

  const show = (items: DialogItem[]) => {
    const title = dialog._inner.querySelector('h3');
    if (title) title.textContent = headline;
    dialog.renderListItems(items);
  };
  we.api
    .getMenuItemNewsfeed(menuItemID, 'dashboard', { postLimit: 0 })
    .done(({ data = [] }) => {
      if (!isOpen) return;
      // The server has already checked whether the user may use the only channel.
      offered = data.length === 1 ? data : data.filter(mayContribute);
      // This counts the loaded channels, not the permitted ones: of three channels with one
      // permitted, a list with a single entry is shown.
      if (data.length !== 1) return show(offered.length ? offered.map(toItem) : [getBlankSlate()]);
      // Has to be set before hide(), because onHide is what calls it.
      openEditor = () => writeInto(data[0]);
      dialog.hide();
    })
    .fail(error => {
      // The error is reported even if the dialog has been closed meanwhile; only the list depends
      // on it still being open.
      defaultOnError(error);
      if (isOpen) show([getBlankSlate()]);
    });
}
