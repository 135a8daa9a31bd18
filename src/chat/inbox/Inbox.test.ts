// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import '~/foundation/server/api';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { View } from '~/navigation/pages/View';
import { browserHistory } from '~/navigation/router/history';
import { buildInstallation, setUpApp } from '~/testing';
import { buildConversation } from '../testChat';
import { Inbox } from './Inbox';

/**
 * `getWidget()` also starts the first load, so a request is already pending or answered when this
 * returns.
 */
function openInbox() {
  const inbox = new Inbox({ installation: buildInstallation(), clientView: { id: 'chat', ...View } });
  document.body.append(inbox.getWidget());
  return {
    inbox,
    // Works for phones only: there the inbox's own widget scrolls, whereas on a desktop its
    // conversation list does.
    loadNextPage() {
      vi.advanceTimersByTime(300);
      inbox.widget.dispatchEvent(new Event('scroll'));
    },
    getRowIDs: () =>
      [...inbox.widget.querySelectorAll('.item')].map(row =>
        row.getAttribute(inbox.conversationList.itemDataKey),
      ),
  };
}

test.each([
  ['reloads the list', 'a reload', ['new']],
  ['keeps the rows', 'the next page', ['a', 'b']],
])('a phone that is online again %s if %s had failed', (_result, failed, expected) => {
  vi.useFakeTimers();
  setUpApp({ device: 'phone' });
  // One entry per request, in order, so that the test decides when and how the latest one ends.
  const calls: Deferred<unknown, unknown>[] = [];
  vi.spyOn(linksStore, 'hasAction').mockReturnValue(true);
  vi.spyOn(linksStore, 'performAction').mockImplementation(() => {
    calls.push(new Deferred());
    return calls.at(-1) as never;
  });
  const respond = (id: string) => calls.at(-1)?.resolve({ data: [buildConversation({ id })] });
  const { inbox, loadNextPage, getRowIDs } = openInbox();
  respond('a');
  loadNextPage();
  respond('b');
  // At this point the rows are "a" and "b". Either branch issues a third request, which then
  // fails.
  if (failed === 'a reload') inbox.refresh(true);
  else loadNextPage();
  calls.at(-1)?.reject({ type: 'req-abort-bad-connection' });
  retryLoads(true);
  // After a failed reload, the retry has issued a new request, whose answer replaces both rows. A
  // failed next page only offers a button; if it were repeated here as well, "new" would turn up
  // among the rows.
  respond('new');
  expect(getRowIDs()).toEqual(expected);
});

test('after a removal, the next page leaves out no conversation', () => {
  vi.useFakeTimers();
  setUpApp({ device: 'phone' });
  /** What the backend has. */
  const ids = Array.from({ length: 30 }, (_, index) => `${index}`);
  vi.spyOn(linksStore, 'hasAction').mockReturnValue(true);
  // Each answer carries the offset at which it ended, and a request that starts from it continues
  // there: first 0 to 9, then 10 to 19.
  vi.spyOn(linksStore, 'performAction').mockImplementation((source, _action, options) => {
    const { offset = 0 } = source as { offset?: number };
    const end = offset + Number(options?.limit ?? 10);
    const data = ids.slice(offset, end).map(id => buildConversation({ id }));
    return new Deferred<unknown>().resolve({ data, offset: end }) as never;
  });
  const { inbox, loadNextPage, getRowIDs } = openInbox();
  loadNextPage();
  // The splice runs first, so "3" to "6" are gone from the backend before the inbox removes a row.
  // Index 20 of the shortened array is "24", so continuing at the old offset would skip "20" to
  // "23".
  for (const id of ids.splice(3, 4)) inbox.removeConversation(id);
  loadNextPage();
  expect(getRowIDs()).toEqual(ids);
});

test('of two conversations that are chosen quickly, the second one stays open', () => {
  vi.useFakeTimers();
  Object.assign(setUpApp().navigation, { browserHistory });
  const data = ['a', 'b', 'c'].map(id => buildConversation({ id }));
  vi.spyOn(linksStore, 'performAction').mockReturnValue(new Deferred<unknown>().resolve({ data }) as never);
  const { inbox } = openInbox();
  const choose = (id: string) => inbox.conversationList.findItemByID(id)?.click();
  choose('b');
  vi.advanceTimersByTime(10);
  choose('c');
  // The URL of the first choice has been routed.
  inbox.showConversation('b');
  // The late call for "b" must not replace the newer choice.
  expect(inbox._activeConversationID).toBe('c');
  // The protection is temporary: after this delay, the same call does open "b".
  vi.advanceTimersByTime(10);
  inbox.showConversation('b');
  expect(inbox._activeConversationID).toBe('b');
});
