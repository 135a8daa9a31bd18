// @vitest-environment jsdom
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import { setUpApp } from '~/testing';
import uiUtil from '~/ui/util/ui';
import { NativeMessage } from './NativeMessage';
import { NativeTabMessage } from './NativeTabMessage';
import { PluginCommunicationMgr } from './PluginCommunicationMgr';
import { PluginRpc } from './PluginRpc';

// Fake timers have to be installed before a bridge starts, or its polling interval would run on
// the real clock and advancing the time would not drive it.
beforeEach(() => {
  setUpApp();
  vi.useFakeTimers();
});
// The bridge is one shared object, so a test that leaves it polling would affect the next. It is
// disposed while the fake clock that issued its timers is still installed.
afterEach(() => {
  NativeMessage.dispose();
  vi.useRealTimers();
});

// The id 7 has to come back with errors too. Without a third element, the last item of HELLO is 7
// itself, which is not a list. An INVOCATION needs exactly four items, which is checked before the
// name is looked up, and "constructor" fails because only the whitelist's own keys count.
test.each([
  [
    ['HELLO', 7, []],
    'SUCCESS',
    { platform: expect.objectContaining({ native: false }), language: expect.anything() },
  ],
  [['HELLO', 7], 'ERROR', 'The arguments are not a list.'],
  [['INVOCATION', 7, 'openLink'], 'ERROR', 'No valid message type.'],
  [['INVOCATION', 7, 'openLink', []], 'ERROR', 'No url set.'],
  [['INVOCATION', 7, 'openLink', ['javascript://a.example/%0Aalert(1)']], 'ERROR', 'No valid url.'],
  [['INVOCATION', 7, 'nativeShareDialog', [{}]], 'ERROR', 'No sharing infos available'],
  [['INVOCATION', 7, 'nativeFileUpload', []], 'ERROR', 'Procedure not available: nativeFileUpload'],
  [['INVOCATION', 7, 'constructor', []], 'ERROR', 'Procedure not available: constructor'],
])('responds to %j with %s', async (request, status, value) => {
  expect(await PluginRpc.createReply(request)).toEqual([status, 7, value]);
});

describe('frames', () => {
  // The frame has to be in the document, since a detached one has no `contentWindow` to compare
  // with the event's source.
  function createView() {
    const frame = document.body.appendChild(document.createElement('iframe'));
    const post = vi.spyOn(frame.contentWindow!, 'postMessage').mockImplementation(() => {});
    const manager = new PluginCommunicationMgr(false, () => frame);
    manager.start();
    // Dispatches the event by hand, because source and origin must both be set to be accepted.
    // Earlier calls are cleared first, so the result holds only the replies to this message.
    async function send(data: unknown, origin = 'https://plugin.example') {
      post.mockClear();
      window.dispatchEvent(new MessageEvent('message', { data, origin, source: frame.contentWindow }));
      // Replies are created asynchronously even for simple requests, so the pending promises have
      // to run before the calls are read.
      await vi.advanceTimersByTimeAsync(0);
      return post.mock.calls;
    }
    return { manager, send };
  }

  // Both the constructor and `start` register a view, so a single reply shows that registering
  // twice has no effect. Closing the first view must not remove the listener that the second still
  // needs.
  test('a frame gets one reply, sent to its origin, until its view is closed', async () => {
    const [first, second] = [createView(), createView()];
    const reply = [{ state: 'platformInfo', info: expect.anything() }, 'https://plugin.example'];
    expect(await first.send('pluginLoaded')).toEqual([reply]);
    first.manager.dispose();
    expect(await first.send('pluginLoaded')).toEqual([]);
    expect(await second.send('pluginLoaded')).toEqual([reply]);
    // A failed upload is still answered, with undefined, whereas the unknown text and the empty
    // origin below get no reply at all.
    expect(await second.send('startImageUploadForPlugin')).toEqual([[undefined, reply[1]]]);
    expect(await second.send('hello')).toEqual([]);
    expect(await second.send('pluginLoaded', '')).toEqual([]);
    second.manager.dispose();
  });
});

describe('tabs', () => {
  // The page is its own `window`, as in a browser, so scripts find the same object through
  // `window.Trovane` and `Trovane`. What they assign can be read from `page` afterwards.
  function createTab(page: { Trovane?: object; window?: object }) {
    page.window = page;
    const executeJS = vi.fn((script: string, done?: (result: unknown) => void) => {
      const result = runInNewContext(script, page);
      done?.(result);
    });
    return { isClosed: false, executeJS, open: vi.fn(), addListener: vi.fn() };
  }
  const start = (tab: object) => NativeMessage.init(tab as RuntimeTab);

  test('polls a message queue with one timer, and opens its links in the tab while that is open', async () => {
    setUpApp({ device: 'iosApp' });
    // The id would end the `putMessage` call early if it were put into the script without JSON
    // encoding. The forged tab has to be replaced by the real one, which is merged in after the
    // plugin's options.
    const request = ['INVOCATION', '");', 'openLink', ['https://a.example/', { nativeTab: 'forged' }]];
    // The null entry is filtered out, while the text is answered with an error: this bridge
    // handles only lists, so it has no id, and undefined becomes null in JSON.
    const queue = [request, null, 'pluginLoaded'];
    const putMessage = vi.fn();
    // `splice(0)` empties the queue while returning it, so later polls do not find the same
    // requests again.
    const tab = createTab({ Trovane: { plugins: { getMessages: () => queue.splice(0), putMessage } } });
    start(tab);
    // Starting again has to clear the first interval, or two timers would be left at the end.
    start(tab);
    await vi.advanceTimersByTimeAsync(50);
    // Sorted, so that the test does not depend on which reply is finished first.
    expect(putMessage.mock.calls.flat().sort()).toEqual([
      ['ERROR', null, 'No valid message type.'],
      ['SUCCESS', '");', null],
    ]);
    expect(tab.open).toHaveBeenCalledExactlyOnceWith({ url: 'https://a.example/' });
    expect(vi.getTimerCount()).toBe(1);

    // Once the tab is closed, its reference is no longer added to the arguments, so the link takes
    // the path without a tab.
    tab.isClosed = true;
    const openLink = vi.spyOn(uiUtil, 'openLink').mockReturnValue(false);
    await PluginRpc.createReply(['INVOCATION', 1, 'openLink', ['https://b.example/']]);
    expect(openLink).toHaveBeenCalledOnce();
  });

  // An empty object is recognized by the first probe and gets both data members. Without the
  // object there is the first probe plus 10 retries, 100 ms apart, which makes 11 within about a
  // second.
  test.each([
    [{}, 1, ['platform', 'language']],
    [undefined, 11, []],
  ])('a page with the object %j but no queue is checked %i times', async (Trovane, count, members) => {
    const page = { Trovane };
    const tab = createTab(page);
    start(tab);
    await vi.advanceTimersByTimeAsync(5000);
    // Polls run through the same function, so probes are told apart by the text "full", which
    // polls do not contain.
    expect(tab.executeJS.mock.calls.filter(([script]) => script.includes('"full"'))).toHaveLength(count);
    expect(Object.keys(page.Trovane ?? {})).toEqual(members);
    expect(vi.getTimerCount()).toBe(0);
  });

  // All registered listeners are called below, so a second subscription for the same tab would
  // show up as a second reply.
  test('a tab with message events gets one reply, even after several pages have loaded', async () => {
    const tab = createTab({});
    NativeTabMessage.init(tab as unknown as RuntimeTab);
    NativeTabMessage.init(tab as unknown as RuntimeTab);
    const postMessage = vi.fn();
    for (const [, listener] of tab.addListener.mock.calls)
      listener({ source: { postMessage }, data: ['HELLO', 1, []] });
    await vi.advanceTimersByTimeAsync(0);
    expect(postMessage).toHaveBeenCalledExactlyOnceWith(['SUCCESS', 1, expect.anything()]);
  });
});
