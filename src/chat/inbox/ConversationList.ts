/** The rows of the inbox: picture, name, mute icon, a preview of the last message and the unread badge. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ChatMessage } from '~/foundation/server/records';
import { unreadLabel } from '~/navigation/menus/unreadCount';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { contain, limitText } from '~/ui/util/text/plainText';
import { getFirstName, name } from '~/ui/util/ui/people/names';
import { getConversationPic } from '~/ui/util/ui/people/pictures';
import { type ConversationEntity, getConversationName } from '../ConversationEntity';
import { describePart, getPartKind, isOwnMessage, isTextKind } from '../messageParts';
import { List, type ListOptions } from './List';

const PICTURE_SIZE = 32;
/**
 * Includes the author's name, but not the " [...]" that marks a cut.
 */
const PREVIEW_LENGTH = 100;
/** Enough for the preview, also if many of its characters are not shown. */
const MAX_SOURCE = 5000;

/**
 * The base class creates and manages the rows; this class fills in their content and works out the
 * texts, which are empty strings when there is nothing to show.
 */
export class ConversationList extends List<ConversationEntity> {
  constructor(options: ListOptions = {}) {
    // The suffix comes after the spread, so options cannot override it.
    super({ ...options, dataKeySuffix: 'conversation-id' });
  }

  protected override _renderListItem(conversation: ConversationEntity) {
    const row = super._renderListItem(conversation);
    // The base class may give no row, and that result is passed on.
    if (!row) return undefined;
    const unread = getUnreadLabel(conversation);
    const preview = getPreview(conversation.lastMessage);
    row.role = 'listitem';
    row.tabIndex = 0;
    // The label carries name, message and unread count in one sentence, which is why the badge and
    // the info element are hidden from screen readers.
    row.ariaLabel = getAriaLabel(conversation, unread);
    // Starts from the classes the base class has set, since assigning className replaces them all.
    row.className = classNames(
      row.className,
      'with-avatar',
      unread && 'unread',
      !preview && 'no-last-message',
    );
    row.append(getConversationPic(conversation, PICTURE_SIZE));
    if (unread) row.append(createTextEl('span', 'unread-count', unread, { 'aria-hidden': true }));
    row.append(renderInfo(conversation, preview));
    return row;
  }
}

function renderInfo(conversation: ConversationEntity, preview: string) {
  const isMuted = conversation.status?.muted;
  const info = domUtil.createEl('div', classNames('info', isMuted && 'muted'), null, { 'aria-hidden': true });
  const partner = domUtil.createEl('span', 'partner', null, null, info);
  partner.append(createTextEl('span', 'name', getConversationName(conversation)));
  if (isMuted) {
    const icon = createIcon(IconChar.mute);
    icon.classList.add('status-muted');
    partner.append(icon);
  }
  if (preview) info.append(createTextEl('small', 'last-message', preview));
  return info;
}

/**
 * An empty string means nothing is unread, for a count of 0 as well as a missing one; callers use
 * it as a condition.
 */
function getUnreadLabel({ unreadMessagesCount, unreadMarker: marker }: ConversationEntity): string {
  if (!unreadMessagesCount) return '';
  return unreadLabel({ number: unreadMessagesCount, ...marker });
}

function getAuthorName(message: ChatMessage): string {
  // An own message can lack its sender, in which case the signed-in user stands in. If there is
  // still no author, the text for a deleted user is shown.
  const author = message.sender ?? (isOwnMessage(message) ? we.authMgr.getUser() : undefined);
  return author ? getFirstName(author) || name(author) : we.i18n.get('user.deleted');
}

/**
 * Joins the descriptions of all parts into one line and puts the author in front. Without any text
 * the result is empty, even if the author is known.
 */
function getPreview(message?: ChatMessage): string {
  const texts = message?.parts?.map(part => {
    // Cut before contain() runs, so that a very long message is not processed in full for a short
    // preview.
    const text = contain(limitText(describePart(part), MAX_SOURCE));
    // Guillemets set descriptions apart from written words: an image and the text "The wing"
    // become "«Image» The wing".
    return text && !isTextKind(getPartKind(part)) ? `«${text}»` : text;
  });
  // Empty parts are dropped before joining, as they would leave stray spaces.
  const text = texts?.filter(Boolean).join(' ');
  if (!message || !text) return '';
  // The name is not part of the cut text, because only a first word can be cut, such as a long link.
  const author = message.sender || message.senderID ? `${getAuthorName(message)}: ` : '';
  // The author's part is subtracted from the limit: "Leyla: " has 7 characters, so 93 remain for
  // the text.
  return author + limitText(text, PREVIEW_LENGTH - author.length);
}

/**
 * Differs from the preview in that the text is not cut, has no guillemets, and names the user's
 * own messages with "you".
 */
function getSpokenMessage(message?: ChatMessage): string {
  const text = message?.parts?.map(describePart).filter(Boolean).join(' ');
  if (!message || !text) return '';
  const author = isOwnMessage(message)
    ? we.i18n.get('widget.chat.conversation.message.author.you')
    : getAuthorName(message);
  return `${we.i18n.get('widget.chat.conversation.last-message')}: ${author}: ${text}`;
}

function getAriaLabel(conversation: ConversationEntity, unread: string): string {
  const kind = we.i18n.get(
    conversation.type === 'group'
      ? 'widget.chat.conversation.default-group-title'
      : 'widget.chat.conversation.direct-conversation',
  );
  const label = `${kind}. ${getConversationName(conversation)}. ${getSpokenMessage(conversation.lastMessage)}`;
  if (!unread) return label;
  // The number picks the grammatical form, while the displayed label is inserted into the text: a
  // count of 2 ends in ", 2 unread messages".
  const key =
    conversation.unreadMessagesCount === 1
      ? 'widget.chat.conversation.unread.singular'
      : 'widget.chat.conversation.unread.plural';
  return `${label}, ${we.i18n.get(key, unread)}`;
}

zura.deploy('trovane.ui.widget.chatcomponents.ConversationList', () => ConversationList);
