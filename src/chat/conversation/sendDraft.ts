/**
 * Sends a message, only once even if the response is lost. The first message of a temporary conversation creates it on
 * the backend.
 */
import { Deferred } from '~/foundation/app/Deferred';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce, forgetAttempts, prepareSearch } from '~/foundation/server/api/createOnce';
import { limitTime, type SharedLimit } from '~/foundation/server/api/limitTime';
import { loadSince } from '~/foundation/server/api/loadSince';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { ChatMessage, Conversation, ConversationList, Installation } from '~/foundation/server/records';
import { type ConversationEntity, getPartnerID, getServerID } from '../ConversationEntity';
import { describePart, isOwnMessage, messageKey } from '../messageParts';
import type { MessageDraft, SendResponse } from './drafts';

/** A message, with the response that contains it. */
interface SentMessage {
  id: string;
  message?: ChatMessage;
  response: SendResponse;
}

/** `installation` has the link to the newest conversations, among which a new one is found. */
export function sendDraft(
  conversation: ConversationEntity,
  draft: MessageDraft,
  installation?: Installation,
) {
  return createOnce<SentMessage, ApiCall<SentMessage>>({
    ...describe(conversation, draft, installation),
    send: () => {
      const call = post(conversation, draft);
      // A file may take long.
      const limited = draft.file ? call : limitTime(call);
      return limited.then(response => readMessages(response).at(-1) ?? { id: '', response });
    },
  }).then(({ response }) => {
    // If the inbox has shown the new conversation before the response, the attempt was moved there.
    if (conversation.isTemporary && 'id' in response) forgetAttempts(response.id);
    return response;
  });
}

/** Returns a function that searches for a message which this page has not sent itself. */
export function prepareMessageSearch(
  conversation: ConversationEntity,
  draft: MessageDraft,
  installation?: Installation,
  isWanted?: () => Promise<boolean>,
) {
  const search = prepareSearch(describe(conversation, draft, installation), isWanted);
  return () => search().then(found => found?.response);
}

function describe(conversation: ConversationEntity, draft: MessageDraft, installation?: Installation) {
  const { id, messages, lastMessage } = conversation;
  const last = messages?.data.at(-1) ?? lastMessage;
  return {
    key: [id, draft.file?.pickedAt ?? draft.pickedAt, draft.text].join(' '),
    getNewest: (since: number, limit: SharedLimit) => loadNewest(since, limit, conversation, installation),
    matches: ({ message }: SentMessage) => !!message && isOwnMessage(message) && hasContent(message, draft),
    getTime: ({ message }: SentMessage) => message?.created,
    since: last && Date.parse(last.created),
  };
}

/** The response for all messages is the newest page. */
async function loadNewest(
  since: number,
  limit: SharedLimit,
  conversation: ConversationEntity,
  installation?: Installation,
) {
  const response = await load(limit, conversation, installation);
  if (!response?.messages) return { data: [] };
  const messages = await loadSince(since, response.messages, ({ created }) => created, limit, 'prev');
  return { data: messages.map(message => ({ id: messageKey(message), message, response })) };
}

/** Returns null if the backend does not have the conversation yet. */
function load(
  limit: SharedLimit,
  conversation: ConversationEntity,
  installation?: Installation,
): ApiCall<Conversation | null> {
  const id = conversation.isTemporary ? getServerID(conversation) : conversation.id;
  if (id) return limit(we.api.getConversation(id));
  const partnerID = getPartnerID(conversation);
  const newest = linksStore.performAction<ConversationList>(installation, 'inbox', { limit: 10 });
  if (!newest) return new Deferred<null>().resolve(null) as ApiCall<null>;
  return limit(newest).then(({ data }) => {
    const known = data.find(other => getPartnerID(other) === partnerID);
    return known ? limit(we.api.getConversation(known.id)) : null;
  });
}

function readMessages(response: SendResponse): SentMessage[] {
  const messages = 'id' in response ? response.messages?.data : response.data;
  return (messages ?? []).map(message => ({ id: messageKey(message), message, response }));
}

/** Forms send a line break as two characters. */
const normalize = (text: string) => text.replace(/\s+/g, ' ').trim();

const hasContent = ({ parts }: ChatMessage, { text }: MessageDraft) =>
  parts.some(part => (text.trim() ? normalize(describePart(part)) === normalize(text) : !!part.attachment));

function post(conversation: ConversationEntity, { text, file }: MessageDraft): ApiCall<SendResponse> {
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
