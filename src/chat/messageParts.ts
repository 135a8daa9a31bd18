/** The parts of a chat message: their kind, and their descriptions in previews and labels. */
import type { ChatMessage } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { isSafePicture } from '~/ui/written/pictures';

export type ChatMessagePart = ChatMessage['parts'][number];
type PartKind = 'text' | 'html' | 'image' | 'video' | 'attachment';

/**
 * Parts without a kind are not shown. A text file also has a text type, but no body. Parts are stored as they are sent,
 * and an incomplete one must not stop the inbox.
 */
export function getPartKind(part: ChatMessagePart | null): PartKind | undefined {
  const { body, attachment } = part ?? {};
  const mimeType = part?.mimeType ?? '';
  const url = attachment?.resourceInfo?.url;
  if (body || !url) {
    if (mimeType.startsWith('text/plain')) return 'text';
    if (mimeType.startsWith('text/html')) return 'html';
  }
  if (!url) return undefined;
  if (mimeType.startsWith('image/')) return isSafePicture(url, mimeType) ? 'image' : 'attachment';
  return mimeType.startsWith('video/') ? 'video' : 'attachment';
}

export const isTextKind = (kind?: PartKind) => kind === 'text' || kind === 'html';

/** Returns plain text: the body of a text part, or the name of the file's kind. */
export function describePart(part: ChatMessagePart | null): string {
  const kind = getPartKind(part);
  if (!part || !kind) return '';
  if (kind === 'text') return part.body ?? '';
  if (kind === 'html') return toPlainText(part.body);
  return we.i18n.get(`widget.chat.inbox.attachment.${kind}`);
}

export const isOwnMessage = ({ senderID }: ChatMessage) => senderID === we.authMgr.getUser()?.id;

export const messageKey = ({ id, created, senderID }: ChatMessage) => id || `${created}-${senderID}`;
