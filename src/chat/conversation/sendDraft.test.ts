// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import type { Conversation } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { buildUser, setUpApp } from '~/testing';
import { buildTemporaryConversation } from '../ConversationEntity';
import { moveDraft, outbox, saveMessageDraft } from './drafts';
import { sendDraft } from './sendDraft';

// Keeps the mocked backend response pending while the draft moves from the temporary ID to 'real',
// then delivers a response with that same ID and one message. The conversation object still
// carries its temporary ID at that point, so sendDraft has to forget the attempt under the ID from
// the response as well. If it did not, an entry would remain under 'create-attempts' after the
// send.
test('a first message is not taken for a later one, if the inbox shows its conversation before the response', async () => {
  await setUpApp();
  const response = new Deferred<Conversation>();
  vi.spyOn(we.api, 'createConversation').mockReturnValue(response as never);
  const user = we.authMgr.getUser() ?? buildUser();
  const conversation = buildTemporaryConversation('chat', user, [buildUser({ id: 'tim' })]);
  const draft = { text: 'Hello' };
  const sent = outbox.send(conversation.id, draft, () => sendDraft(conversation, draft));
  saveMessageDraft(conversation.id);
  moveDraft(conversation.id, 'real');
  const message = { id: '1', created: new Date().toISOString(), parts: [] };
  response.resolve({ id: 'real', messages: { data: [message] } } as never);
  await sent;
  expect(LocalStore.getItem('create-attempts', null)).toBeNull();
});
