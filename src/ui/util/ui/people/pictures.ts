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

interface StandIn {
  text: string;
  hashKey?: string | null;
  isGroup?: boolean;
}

function createStandIn({ text, hashKey, isGroup }: StandIn, size: number, attributes = {}) {
  const element = createPicture('span', size, attributes);
  _getAvatarDummy(text, hashKey, size, element);
  if (isGroup) {
    element.classList.add('we-icon', 'group');
    element.textContent = IconChar.group;
  }
  return element;
}

/** The stand-in is an attribute of the image, because components insert copies of its markup. */
const createImage = (src: string, standIn: StandIn, size: number, attributes = {}) =>
  createPicture('img', size, { src, alt: '', ...attributes, 'data-stand-in': JSON.stringify(standIn) });

const standIns = new WeakMap<Element, Element>();

/**
 * Shows the stand-in as long as the image cannot be loaded. The image stays in the page, because it is loaded again when
 * the connection is back.
 */
export function updateStandIn(image: EventTarget | null, isLoaded: boolean) {
  // What people write can have the attribute, but not the class.
  if (!(image instanceof HTMLImageElement) || !image.dataset.standIn || !image.matches('.user-pic')) return;
  standIns.get(image)?.remove();
  if (!isLoaded) {
    const standIn = createStandIn(JSON.parse(image.dataset.standIn), Number.parseInt(image.style.width, 10));
    standIn.classList.add(...image.classList);
    standIn.title = image.title;
    standIns.set(image, standIn);
    image.before(standIn);
  }
  image.style.display = isLoaded ? '' : 'none';
}

export function getUserPic(person?: MaybePerson, size = DEFAULT_SIZE, ..._unused: unknown[]): HTMLElement {
  const address = getURL(person?.avatar ?? person?.profile?.avatar, size);
  const standIn = { text: _getUserImageCharacters(person), hashKey: person?.id };
  return address ? createImage(address, standIn, size) : createStandIn(standIn, size);
}

export function getConversationPic(conversation: ConversationLike, size = DEFAULT_SIZE): HTMLElement {
  const { id = '', settings, meta, type, participantIDs = [] } = conversation;
  const title = toPlainText(settings?.title || meta?.title);
  const attributes = { 'data-conversation-id': id, 'data-size': `${size}`, 'data-type': getVariant(size) };
  const address = getURL(settings?.image ?? meta?.image, size);
  if (type === 'group') {
    const standIn = { text: title, hashKey: id, isGroup: true };
    return address
      ? createImage(address, standIn, size, attributes)
      : createStandIn(standIn, size, attributes);
  }

  const ownID = we.authMgr.getUser()?.id;
  const partnerID = participantIDs.findLast(participantID => participantID !== ownID);
  const [firstName, ...rest] = title.split(' ');
  const lastName = title === we.i18n.get('someone') ? '' : rest.join(' ');
  const partner = { id: partnerID ?? id, profile: { firstName, lastName } };
  if (!address) return getUserPic(partner, size);
  const standIn = { text: _getUserImageCharacters(partner), hashKey: partner.id };
  return createImage(address, standIn, size, attributes);
}
