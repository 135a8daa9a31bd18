/**
 * Sends a message. The first message of a temporary conversation creates it on the backend. If the response is lost,
 * the backend may have the message all the same, so the newest messages decide whether it was sent.
 */
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import { ClientErrorType } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { ChatMessage, Conversation, MessageList } from '~/foundation/server/records';
import { type ConversationEntity, getPartnerID, getServerID } from '../ConversationEntity';
import { describePart, isOwnMessage } from '../messageParts';
import type { Draft } from './drafts';

interface Attempt extends Draft {
  /** When the last message before it was sent. Undefined if that is not known yet. */
  since?: number;
}

/** By conversation id: the last message, if it is unknown whether the backend has received it. */
const unconfirmed = new Map<string, Attempt>();

export function sendDraft(
  conversation: ConversationEntity,
  draft: Draft,
): ApiCall<Conversation | MessageList> {
  const id = conversation.isTemporary ? getServerID(conversation) : conversation.id;
  if (!id) return post(conversation, draft);
  const former = unconfirmed.get(id);
  const isRepeated = former?.text === draft.text && former.file === draft.file;
  const attempt = isRepeated ? former : { ...draft, since: getLastTime(conversation) };
  unconfirmed.delete(id);

  const send = () =>
    post(conversation, draft).then(null, error => {
      if (!isLost(error.type)) throw error;
      unconfirmed.set(id, attempt);
      return findSent(id, attempt).then(sent => {
        if (!sent) throw error;
        unconfirmed.delete(id);
        return sent;
      });
    });
  return isRepeated ? findSent(id, attempt).then(sent => sent ?? send()) : send();
}

const isLost = (type: string) => (Object.values(ClientErrorType) as string[]).includes(type);

function getLastTime({ messages, lastMessage }: ConversationEntity): number | undefined {
  const last = messages?.data.at(-1) ?? lastMessage;
  if (last) return Date.parse(last.created);
  return messages && 0;
}

/** Resolves to the loaded conversation if it contains the message. */
function findSent(id: string, { text, since }: Attempt): ApiCall<Conversation | undefined> {
  const isIt = (message: ChatMessage) =>
    isOwnMessage(message) &&
    since !== undefined &&
    Date.parse(message.created) > since &&
    message.parts.some(part => (text.trim() ? describePart(part).trim() === text.trim() : !!part.attachment));
  return we.api.getConversation(id).then(
    conversation => (conversation.messages?.data.some(isIt) ? conversation : undefined),
    () => undefined,
  );
}

function post(conversation: ConversationEntity, { text, file }: Draft): ApiCall<Conversation | MessageList> {
  const { id, installationID, isTemporary } = conversation;
  const fields: Record<string, string> = {
    ...(text && { message: text }),
    ...(isTemporary && { participantIDs: getPartnerID(conversation) ?? '', type: 'direct' }),
  };
  const handle = file?.handle;
  const webFile = WebFileHandle.isWebFileHandle(handle) ? handle : undefined;
  // The native shell uploads its file itself.
  const nativeFile = webFile ? undefined : handle;
  const data = nativeFile ? fields : toForm(fields, webFile);
  return isTemporary
    ? we.api.createConversation(installationID, data, nativeFile)
    : we.api.sendMessage(id, data, nativeFile);
}

function toForm(fields: Record<string, string>, file?: WebFileHandle) {
  const form = new FormData();
  if (file) form.append('message', file.blob, file.name ?? '');
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  return form;
}
