/** The request that sends a message. The first message of a temporary conversation creates it on the backend. */
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { ApiCall } from '~/foundation/server/api/call';
import type { Conversation, MessageList } from '~/foundation/server/records';
import { type ConversationEntity, getPartnerID } from '../ConversationEntity';
import type { Draft } from './drafts';

export function sendDraft(
  conversation: ConversationEntity,
  { text, file }: Draft,
): ApiCall<Conversation | MessageList> {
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
