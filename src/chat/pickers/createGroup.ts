/** Creates a group conversation, only once even if the response is lost. */
import { Deferred } from '~/foundation/app/Deferred';
import type { ApiCall } from '~/foundation/server/api/call';
import { createOnce } from '~/foundation/server/api/createOnce';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Conversation, ConversationList, Installation } from '~/foundation/server/records';

/** `installation` has the link to the newest conversations. */
export function createGroup(
  installationID: string,
  participantIDs: string[],
  signal: AbortSignal,
  installation?: Installation,
): ApiCall<Conversation> {
  const send = () => {
    const call = we.api.createConversation(installationID, { participantIDs, type: 'group' });
    const abort = () => we.api.abortCall(call);
    if (signal.aborted) abort();
    else signal.addEventListener('abort', abort);
    return call;
  };
  const members = new Set([...participantIDs, we.authMgr.getUserId()]);
  return createOnce<Conversation, ApiCall<Conversation>>({
    key: [installationID, ...participantIDs.toSorted()].join(' '),
    send,
    getNewest: () =>
      linksStore.performAction<ConversationList>(installation, 'inbox', { limit: 10 }) ??
      new Deferred<null>().resolve(null),
    matches: ({ type, lastMessage, participantIDs: ids }) =>
      type === 'group' && !lastMessage && ids.length === members.size && ids.every(id => members.has(id)),
    getTime: ({ created }) => created,
  });
}
