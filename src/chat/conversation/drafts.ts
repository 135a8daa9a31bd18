/** Unsent messages by conversation id. Attached files are lost when the app restarts. */
import { forgetAttempts } from '~/foundation/server/api/createOnce';
import { DraftStore } from '~/foundation/state/storage/DraftStore';
import type { AttachedFile } from './AttachmentField';

export interface MessageDraft {
  text: string;
  file?: AttachedFile;
}

const texts = new DraftStore<{ text: string }>('chat-drafts');
const files = new Map<string, AttachedFile>();

export const getMessageDraft = (id: string): MessageDraft => ({
  text: texts.get(id)?.text ?? '',
  file: files.get(id),
});

/** Without `draft`, deletes the stored one. */
export function saveMessageDraft(id: string, { text, file }: MessageDraft = { text: '' }) {
  texts.save(id, text.trim() ? { text } : undefined);
  if (file) files.set(id, file);
  else files.delete(id);
  if (!text.trim() && !file) forgetAttempts(id);
}

/** For a temporary conversation that a real one has replaced. */
export function moveDraft(formerID: string, id: string) {
  saveMessageDraft(id, joinDrafts(getMessageDraft(formerID), getMessageDraft(id)));
  saveMessageDraft(formerID);
}

export const joinDrafts = (first: MessageDraft, second: MessageDraft): MessageDraft => ({
  text: [first.text, second.text].filter(Boolean).join('\n'),
  file: first.file ?? second.file,
});
