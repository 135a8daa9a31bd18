/** One message in a conversation: the sender's picture, the bubble with its parts, and the time. */
import { domUtil } from '~/foundation/app/domUtil';
import type { ChatMessage } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { dateIsToday, formatDate } from '~/ui/util/text/dates';
import { name } from '~/ui/util/ui/people/names';
import { getUserPic } from '~/ui/util/ui/people/pictures';
import { describePart, getPartKind, isOwnMessage } from '../messageParts';
import { renderPart } from './renderParts';

export interface PostOptions {
  isGroup: boolean;
  maxImageWidth: number;
}

const PICTURE_SIZE = 32;

/** Returns undefined if the message cannot be shown: the others must still appear. */
export function renderPost(message: ChatMessage, options: PostOptions) {
  // One broken message must not keep the rest of the conversation from appearing. The error is
  // still passed on to the global error handlers.
  try {
    return render(message, options);
  } catch (error) {
    reportError(error);
    return undefined;
  }
}

function render(message: ChatMessage, { isGroup, maxImageWidth }: PostOptions) {
  const { id, senderID, sender, created, isRead, parts = [] } = message;
  // Parts that cannot be shown are dropped, but the indexes remain those of the full list, which
  // renderPart needs to find captions.
  const shown = parts.flatMap((_part, index) => renderPart(parts, index, maxImageWidth) ?? []);
  if (!shown.length) return undefined;

  const isOwn = isOwnMessage(message);
  const senderName = sender ? name(sender) : we.i18n.get('user.deleted');
  // Messages from today show no date. The formatted text may contain several kinds of white space,
  // and each run becomes one plain space.
  const sentTime = formatDate(created, { includeDate: !dateIsToday(created), relative: true })
    .replace(/\s+/g, ' ')
    .trim();
  // Text for the spoken label. HTML parts are left out, and a message that consists only of them
  // gets no label of its own.
  const spoken = parts
    .filter(part => getPartKind(part) !== 'html')
    .map(describePart)
    .filter(Boolean)
    .join(' ');
  const author = isOwn ? we.i18n.get('widget.chat.conversation.message.author.you') : senderName;
  // The message is announced politely unless isRead is exactly true, so an undefined value counts
  // as new here.
  const post = domUtil.createEl('div', `post with-avatar ${isOwn ? 'by-me' : 'by-partner'}`, null, {
    'data-message-id': id,
    'data-sender-id': senderID,
    tabindex: 0,
    role: 'listitem',
    'aria-live': isRead === true ? null : 'polite',
    'aria-label': spoken ? `${author}: ${spoken} ${sentTime}` : null,
  });

  // A message of the user's own that came without a sender still gets their picture, taken from
  // the logged-in user.
  const picture = getUserPic(sender ?? (isOwn ? we.authMgr.getUser() : undefined), PICTURE_SIZE);
  picture.title = senderName;
  // Looks at the rendered parts and not at the data, so a video or file that was left out does not
  // keep the bubble from collapsing.
  const hasFile = shown.some(part => part.matches('.type-video, .type-attachment'));
  const bubble = domUtil.createEl(
    'div',
    classNames('parts', parts.length > 1 ? 'multi-part' : 'single-part', !hasFile && 'collapse'),
  );
  bubble.append(...shown);
  const footer = domUtil.createEl('div', 'footer');
  // In a direct conversation, and for the user's own messages, the sender is already clear.
  if (isGroup && !isOwn) footer.append(createTextEl('span', 'sender', senderName), ' - ');
  // Keeps the unformatted date as well, because the visible text is relative to the time of
  // rendering and becomes outdated.
  footer.append(createTextEl('time', 'sent', sentTime, { 'data-sent-time': created }));
  post.append(picture, bubble, footer);
  return post;
}
