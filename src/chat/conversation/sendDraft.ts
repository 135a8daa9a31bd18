/**
 * Sends a message, only once even if the response is lost. The first message of a temporary conversation creates it on
 * the backend.
 */
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce } from '~/foundation/server/api/createOnce';
import type { ChatMessage, Conversation, MessageList } from '~/foundation/server/records';
import { type ConversationEntity, getPartnerID, getServerID } from '../ConversationEntity';
import { describePart, isOwnMessage, messageKey } from '../messageParts';
import type { MessageDraft } from './drafts';

type Response = Conversation | MessageList;

/** A message, with the response that contains it. */
interface SentMessage {
  id: string;
  message?: ChatMessage;
  response: Response;
}

export function sendDraft(conversation: ConversationEntity, draft: MessageDraft): ApiCall<Response> {
  const id = conversation.isTemporary ? getServerID(conversation) : conversation.id;
  if (!id) return post(conversation, draft);
  const { messages, lastMessage } = conversation;
  const last = messages?.data.at(-1) ?? lastMessage;
  return createOnce<SentMessage, ApiCall<SentMessage>>({
    key: [id, draft.file?.pickedAt, draft.text].join(' '),
    send: () =>
      post(conversation, draft).then(response => readMessages(response).at(-1) ?? { id: '', response }),
    getNewest: () => we.api.getConversation(id).then(response => ({ data: readMessages(response) })),
    matches: ({ message }) => !!message && isOwnMessage(message) && hasContent(message, draft),
    getTime: ({ message }) => message?.created,
    since: last && Date.parse(last.created),
  }).then(({ response }) => response);
}

function readMessages(response: Response): SentMessage[] {
  const messages = 'id' in response ? response.messages?.data : response.data;
  return (messages ?? []).map(message => ({ id: messageKey(message), message, response }));
}

/** Forms send a line break as two characters. */
const normalize = (text: string) => text.replace(/\s+/g, ' ').trim();

const hasContent = ({ parts }: ChatMessage, { text }: MessageDraft) =>
  parts.some(part => (text.trim() ? normalize(describePart(part)) === normalize(text) : !!part.attachment));

function post(conversation: ConversationEntity, { text, file }: MessageDraft): ApiCall<Response> {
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
