/** Conversations and their messages. */
import { type FileHandle, isFileHandle } from '../../runtime/FileHandle';
import { RuntimeFormData } from '../../runtime/RuntimeFormData';
import type { Conversation, EntityList, Group, ImageVariants, Member, MessageList, User } from '../records';
import type { ApiCall } from './call';
import { at, get, type PageRange, post, remove } from './request';

/** Browsers pass a form; the phone shell passes the text, and the picked file as a separate argument. */
type MessageData =
  FormData | RuntimeFormData | Record<string, string | string[] | FileHandle | null | undefined>;

interface AccessorQuery<T extends 'users' | 'groups'> {
  installationId: string;
  type?: T;
  options?: PageRange & { query?: string };
}
export const getChatAccessors = <T extends 'users' | 'groups' = 'users'>({
  installationId,
  type,
  options,
}: AccessorQuery<T>): ApiCall<EntityList<T extends 'groups' ? Group : User>> =>
  get(at`installations/${installationId}/accessors`, { ...options, type });

/** `extended` adds to each member the actions that the user may perform on it. */
export const getConversation = (id: string, extended?: boolean) =>
  get<Conversation>(at`conversations/${id}`, { extended: extended || undefined });

/** A group is created empty; a direct conversation with its first message. */
export function createConversation(installationID: string, data: MessageData, file?: FileHandle | null) {
  const isGroup = !isForm(data) && data.type === 'group';
  return post<Conversation>(
    at`installations/${installationID}/conversations`,
    isGroup ? data : toForm(data, file),
  );
}

export const sendMessage = (id: string, data: MessageData, file?: FileHandle | null) =>
  post<MessageList>(at`conversations/${id}/messages`, toForm(data, file));

const isForm = (data: MessageData): data is FormData | RuntimeFormData =>
  data instanceof FormData || RuntimeFormData.isRuntimeFormData(data);

/** The file is appended before the text. */
function toForm(data: MessageData, file?: FileHandle | null): FormData | RuntimeFormData {
  if (isForm(data)) return data;
  const form = new RuntimeFormData();
  if (isFileHandle(file)) form.append('message', file, 'message');
  for (const [name, value] of Object.entries(data))
    for (const entry of Array.isArray(value) ? value : [value]) if (entry) form.append(name, entry, name);
  return form;
}

export const sendConversationReceipt = (id: string, receipt: { type: 'read' }) =>
  post(at`conversations/${id}/receipts`, receipt);

export const addParticipant = (id: string, memberID: string) =>
  post<Member>(at`conversations/${id}/participants/${memberID}`);
export const removeParticipant = (id: string, memberID: string) =>
  remove(at`conversations/${id}/participants/${memberID}`);

export const updateGroupMeta = (id: string, meta: { title: string } | { image: ImageVariants | null }) =>
  post(at`conversations/${id}/meta`, meta);
