/** The round pictures of people and conversations, with initials if there is no picture. */
import { domUtil } from '~/foundation/app/domUtil';
import type { ImageVariants } from '~/foundation/server/records';
import { IconChar } from '../../../icons/IconChar';
import { MediaServerImage } from '../../../media/MediaServerImage';
import { getInitialsStyle } from '../../../widgets/avatar/avatarColors';
import { isSafePicture } from '../../../written/pictures';
import { toPlainText } from '../../text/plainText';
import { _getUserImageCharacters, type ConversationLike, type PersonLike } from './names';

type MaybePerson = PersonLike | null | undefined;

const DEFAULT_SIZE = 24;
const getVariant = (size: number) => (size > DEFAULT_SIZE ? 'thumb' : 'icon');

function getURL(image: ImageVariants | null | undefined, size: number): string | undefined {
  const variants = [image?.[getVariant(size)], image?.original, image?.thumb];
  const address = variants.find(variant => variant?.url && isSafePicture(variant.url))?.url;
  if (!address) return undefined;
  return MediaServerImage.resizeImage(address, {
    cMode: 'fill',
    width: size,
    height: size,
    adjustToRetina: true,
  });
}

/** Turns the element into a disc with the text. Its colour depends on `hashKey`. */
export function _getAvatarDummy<E extends HTMLElement>(
  text: string,
  hashKey?: string | null,
  size = DEFAULT_SIZE,
  element?: E | null,
): E | undefined {
  if (!element) return undefined;
  Object.assign(element.style, getInitialsStyle(hashKey || text, size));
  element.textContent = text;
  return element;
}

/** Hidden from screen readers, as the name is next to the picture. */
function createPicture<T extends 'img' | 'span'>(tag: T, size: number, attributes: Record<string, string>) {
  const element = domUtil.createEl(tag, 'user-pic', null, { 'aria-hidden': 'true', ...attributes });
  element.style.width = element.style.height = `${size}px`;
  return element;
}

export function getUserPic(person?: MaybePerson, size = DEFAULT_SIZE, ..._unused: unknown[]): HTMLElement {
  const address = getURL(person?.avatar ?? person?.profile?.avatar, size);
  if (address) return createPicture('img', size, { src: address, alt: '' });
  const element = createPicture('span', size, {});
  _getAvatarDummy(_getUserImageCharacters(person), person?.id, size, element);
  return element;
}

export function getConversationPic(conversation: ConversationLike, size = DEFAULT_SIZE): HTMLElement {
  const { id = '', settings, meta, type, participantIDs = [] } = conversation;
  const title = toPlainText(settings?.title || meta?.title);
  const attributes = { 'data-conversation-id': id, 'data-size': `${size}`, 'data-type': getVariant(size) };

  const address = getURL(settings?.image ?? meta?.image, size);
  if (address) return createPicture('img', size, { src: address, alt: '', ...attributes });
  if (type === 'group') {
    const element = createPicture('span', size, attributes);
    _getAvatarDummy(title, id, size, element);
    element.classList.add('we-icon', 'group');
    element.textContent = IconChar.group;
    return element;
  }

  const ownID = we.authMgr.getUser()?.id;
  const partnerID = participantIDs.findLast(participantID => participantID !== ownID);
  const [firstName, ...rest] = title.split(' ');
  const lastName = title === we.i18n.get('someone') ? '' : rest.join(' ');
  return getUserPic({ id: partnerID ?? id, profile: { firstName, lastName } }, size);
}
