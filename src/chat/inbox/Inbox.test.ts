// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import '~/foundation/server/api';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { View } from '~/navigation/pages/View';
import { buildInstallation, setUpApp } from '~/testing';
import { buildConversation } from '../testChat';
import { Inbox } from './Inbox';

test.each([
  ['reloads the list', 'a reload', ['new']],
  ['keeps the rows', 'the next page', ['a', 'b']],
])('a phone that is online again %s if %s had failed', (_result, failed, expected) => {
  vi.useFakeTimers();
  setUpApp({ device: 'phone' });
  const calls: Deferred<unknown, unknown>[] = [];
  vi.spyOn(linksStore, 'hasAction').mockReturnValue(true);
  vi.spyOn(linksStore, 'performAction').mockImplementation(() => {
    calls.push(new Deferred());
    return calls.at(-1) as never;
  });
  const respond = (id: string) => calls.at(-1)?.resolve({ data: [buildConversation({ id })] });
  const inbox = new Inbox({ installation: buildInstallation(), clientView: { id: 'chat', ...View } });
  const loadNextPage = () => {
    vi.advanceTimersByTime(300);
    inbox.widget.dispatchEvent(new Event('scroll'));
  };
  document.body.append(inbox.getWidget());
  respond('a');
  loadNextPage();
  respond('b');
  if (failed === 'a reload') inbox.refresh(true);
  else loadNextPage();
  calls.at(-1)?.reject({ type: 'req-abort-bad-connection' });
  retryLoads(true);
  respond('new');
  const rows = [...inbox.widget.querySelectorAll('.item')];
  expect(rows.map(row => row.getAttribute(inbox.conversationList.itemDataKey))).toEqual(expected);
});
