/**
 * Unsent messages by conversation id, in two parts: what is being sent, and what was typed since. Attached files are
 * lost when the app restarts.
 */
import { forgetAttempts, moveAttempts } from '~/foundation/server/api/createOnce';
import type { Conversation, MessageList } from '~/foundation/server/records';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import { Outbox } from '~/foundation/state/storage/Outbox';
import type { AttachedFile } from './AttachmentField';

export interface MessageDraft {
  text: string;
  file?: AttachedFile;
  /** That of the file, which a restart has removed from the draft. */
  pickedAt?: number;
}

/** The response to a sent message; to the first one it is the new conversation. */
export type SendResponse = Conversation | MessageList;

const texts = new DraftStore<{ text: string }>('chat-drafts');
const files = new Map<string, AttachedFile>();
/** What is back in the field because sending it seemed to fail, by conversation id. It may have arrived all the same. */
export const unconfirmed = new Map<string, MessageDraft>();

export const outbox = new Outbox<MessageDraft, SendResponse>({
  storageKey: 'chat-outbox',
  toStored: ({ text, file, pickedAt = file?.pickedAt }) => (text.trim() ? { text, pickedAt } : undefined),
  putBack(id, draft) {
    saveMessageDraft(id, joinDrafts(draft, getMessageDraft(id)));
    unconfirmed.set(id, draft);
  },
});

/** What was typed since the last message was sent. */
export const getMessageDraft = (id: string): MessageDraft => ({
  text: texts.get(id)?.text ?? '',
  file: files.get(id),
});

/** Without `draft`, deletes the stored one. */
export function saveMessageDraft(id: string, { text, file }: MessageDraft = { text: '' }) {
  texts.save(id, text.trim() ? { text } : undefined);
  if (file) files.set(id, file);
  else files.delete(id);
  if (text.trim() || file || outbox.get(id)) return;
  forgetAttempts(id);
  unconfirmed.delete(id);
}

export const hasDraft = (id: string) => !!outbox.get(id) || !!texts.get(id) || files.has(id);

/** For a temporary conversation that a real one has replaced, perhaps before the app was restarted. */
export function moveDraft(formerID: string, id: string) {
  outbox.move(formerID, id);
  moveAttempts(formerID, id);
  const failed = unconfirmed.get(formerID);
  if (failed) unconfirmed.set(id, failed);
  const former = getMessageDraft(formerID);
  const { text, file } = getMessageDraft(id);
  // It may have been moved before, while the user was still writing.
  saveMessageDraft(id, joinDrafts(former, { text: former.text.startsWith(text) ? '' : text, file }));
  saveMessageDraft(formerID);
}

export const joinDrafts = (first: MessageDraft, second: MessageDraft): MessageDraft => ({
  text: [first.text, second.text].filter(Boolean).join('\n'),
  file: first.file ?? second.file,
});
