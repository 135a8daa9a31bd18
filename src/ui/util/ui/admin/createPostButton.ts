/** The button for creating a post, for users who may write in one of a news page's channels. */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { zura } from '~/foundation/app/zura';
import type { Channel } from '~/foundation/server/records';
import { IconChar } from '../../../icons/IconChar';
import { defaultOnError } from '../feedback';
import { type AdminButton, createAdminButton } from './adminButton';
import { getAdminLink } from './adminLink';
import { describeNewPost, getCreateText, mayContribute } from './newPost';

export interface CreatePostOptions {
  menuItemID?: string;
  channels?: Channel[];
  /** Shows the button before the channels are known; they are loaded when it is clicked. */
  isAllowed?: boolean;
  /** Required; the function throws without it. */
  asOverlay: boolean;
  isMainPage?: boolean;
  /** Class names that position the button on a phone. */
  position?: string;
  /** The icon's side if there is only one channel. */
  realPosition?: string;
  noIcon?: boolean;
}

/** Rejects if there is no button to show. Resolves with undefined if the user may not write in the only channel. */
export function getCreatePostButton(
  options: CreatePostOptions,
  parent?: Element | null,
): DeferredPromise<AdminButton | undefined> {
  const { menuItemID, channels = [], isAllowed, asOverlay } = options;
  if (asOverlay === undefined || asOverlay === null)
    throw new Error('The option `asOverlay` of the create-post button must not be empty!');
  const result = new Deferred<AdminButton | undefined>();
  const build = (available: Channel[]) => {
    const button = createButton(options, available);
    if (button === null) return result.reject();
    if (button) parent?.append(button);
    return result.resolve(button);
  };

  if (!menuItemID && !channels.length) result.reject();
  else if (!menuItemID || channels.length || isAllowed) build(channels);
  else
    we.api
      .getMenuItemNewsfeed(menuItemID, 'dashboard', { postLimit: 0 })
      .done(({ data = [] }) => build(data))
      .fail(error => {
        defaultOnError(error);
        result.reject(error);
      });
  return result.promise();
}

/** Returns null if the user cannot write in any channel, undefined if that is the only channel. */
function createButton(options: CreatePostOptions, channels: Channel[]): AdminButton | null | undefined {
  const [channel] = channels;
  if (channels.length === 1) return mayContribute(channel) ? createSingleButton(options, channel) : undefined;
  const isOffered = channels.length ? channels.some(mayContribute) : options.isAllowed;
  return isOffered ? createChoiceButton(options, channels) : null;
}

function createSingleButton(
  { asOverlay, isMainPage, position, realPosition, noIcon }: CreatePostOptions,
  channel: Channel,
) {
  const button = getAdminLink({
    ...describeNewPost(channel),
    text: getCreateText(),
    // Phones show only the icon, so the label may be long.
    label: App.isMobile ? we.i18n.get('feed.create.long') : undefined,
    side: (App.isMobile && position) || realPosition || (App.isMobile ? 'right' : 'left'),
    asButton: App.isMobile,
    asOverlay,
    isMainPage,
    noIcon,
  });
  button?.classList.add('create-link');
  return button;
}

function createChoiceButton(options: CreatePostOptions, channels: Channel[]) {
  const { position = '', asOverlay, isMainPage, noIcon, menuItemID } = options;
  return createAdminButton({
    kind: 'create-post',
    className: 'create-link open-selection',
    text: we.i18n.get('feed.create.long'),
    glyph: IconChar.edit2,
    glyphClass: App.isMobile ? `we-icon-e ${position}` : 'we-icon-e',
    iconFirst: true,
    asButton: App.isMobile,
    noIcon,
    asOverlay,
    isMainPage,
    onClick(event) {
      event.preventDefault();
      zura
        .loadJS(import('./chooseChannel'))
        .done(([{ chooseChannel }]) => chooseChannel(channels, menuItemID));
    },
  });
}
