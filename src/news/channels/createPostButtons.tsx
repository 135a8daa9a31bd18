/** The "new post" button in the header of news pages and channels. */
import type { MouseEvent } from 'react';
import { App } from '~/foundation/app/App';
import { escapeText } from '~/foundation/app/markup';
import type { Channel } from '~/foundation/server/records';
import { flattenPages } from '~/foundation/state/store/newsQueries';
import { openEditor } from '~/navigation/routed/openEditor';
import { useInstallation } from '~/navigation/routed/storeItems';
import { type HeaderSides, useHeaderButtonSides } from '~/navigation/routed/useHeaderButtonSides';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { ButtonStyledLink } from '~/ui/widgets/controls/Button';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { ChannelModel } from '../models/ChannelModel';
import { useNewsPageDashboard } from '../queries/newsHooks';

type ButtonType = 'channel' | 'newspage';

/**
 * Returns the button in the form the page header takes. It may be called before the id is known;
 * the button then renders nothing.
 */
export const useCreatePostHeaderButtons = (id: string | undefined, type: ButtonType): HeaderSides =>
  useHeaderButtonSides([<CreatePostButtons key="create-post" id={id} type={type} />]);

/**
 * The two kinds are separate components because they load their data with different hooks, and
 * hooks must not be called conditionally. Both are mounted only with an id, so neither has to
 * handle a missing one.
 */
function CreatePostButtons({ id, type }: { id?: string; type: ButtonType }) {
  if (!id) return null;
  return type === 'channel' ? <ChannelCreatePostButton id={id} /> : <NewsPageCreatePostButton id={id} />;
}

/**
 * The event is passed on when the click itself opens the editor. After the channel dialog there is
 * none to pass.
 */
const writeInto = ({ id, adminLink }: ChannelModel, event?: MouseEvent) =>
  openEditor('post', id, 'news', adminLink, event);

function ChannelCreatePostButton({ id }: { id: string }) {
  const { result, isError } = useInstallation(id);
  const channel = result && new ChannelModel(result as Channel);
  // Also covers the time while the channel is loading: the button appears once the right to
  // contribute is known.
  if (isError || !channel?.allowsContribution) return null;
  return (
    <CreatePostHeaderButton
      type="channel"
      link={channel.adminLink}
      onClick={event => writeInto(channel, event)}
    />
  );
}

/**
 * Offers the channels of the page that the user may write in. With none, or while the data is
 * loading, there is no button. With one, a click opens the editor directly. With two or more, a
 * dialog asks for the channel first.
 */
function NewsPageCreatePostButton({ id }: { id: string }) {
  const { data } = useNewsPageDashboard(id, 0);
  const channels = (flattenPages(data) ?? [])
    .map(channel => new ChannelModel(channel))
    .filter(channel => channel.allowsContribution);
  if (!channels.length) return null;
  const onClick = (event: MouseEvent) => {
    if (channels.length === 1) return writeInto(channels[0], event);
    // This button has no link of its own and falls back to "#", which the browser would otherwise
    // follow.
    event.preventDefault();
    if (App.isMobile && App.isIOS) event.stopPropagation();
    chooseChannel(channels);
  };
  return <CreatePostHeaderButton type="newspage" onClick={onClick} />;
}

/** Opens the editor only after the dialog has closed and removed its history entry. */
function chooseChannel(channels: ChannelModel[]) {
  // Set by the selection callback and read by onHide. If the dialog is dismissed without a choice
  // it stays undefined, and no editor opens.
  let chosen: ChannelModel | undefined;
  new Dialog(
    {
      type: 'select',
      headline: we.i18n.get('feed.create.select-channel.headline'),
      items: channels.map(({ id, title, adminLink }) => ({
        id,
        text: escapeText(title),
        label: title,
        link: adminLink,
      })),
      onHide: () => chosen && writeInto(chosen),
    },
    (event, channelId) => {
      // The items are links to the editor. Following one here would navigate while the dialog is
      // still open, so the choice is just stored.
      event?.preventDefault();
      chosen = channels.find(({ id }) => id === channelId);
    },
  );
}

interface CreatePostHeaderButtonProps {
  type: ButtonType;
  link?: string;
  onClick: (event: MouseEvent) => void;
}

/**
 * The link gives the browser a real address where one channel is the target. Without it, onClick
 * has to deal with the "#" address. On mobile the text becomes the icon's label, so the button
 * keeps a readable name.
 */
function CreatePostHeaderButton({ type, link = '#', onClick }: CreatePostHeaderButtonProps) {
  const text = we.i18n.get('feed.create.long');
  return (
    <ButtonStyledLink
      role="button"
      tabIndex={0}
      className={`header-button header-button-create-post header-button-create-post-${type}`}
      flavor="default"
      href={link}
      data-testid={`header-button-create-post-${type}`}
      onClick={onClick}
    >
      <Icon char={IconChar.edit2} label={App.isMobile ? text : undefined} />
      {!App.isMobile && text}
    </ButtonStyledLink>
  );
}
