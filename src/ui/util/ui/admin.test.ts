// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import type { Channel } from '~/foundation/server/records';
import { getAdminLink } from './admin/adminLink';
import { type CreatePostOptions, getCreatePostButton } from './admin/createPostButton';
import { getPluginAdminLink } from './admin/pluginAdminLink';
// Loaded beforehand, so that no test has to wait for it.
import './admin/chooseChannel';

/**
 * Runs the buttons for editing and creating content against stubs of `we` and `NavigationMgr`, in
 * a jsdom page set up as a phone. There, opening the editor ends in `goTo`, so the recorded call
 * shows which channel and link were used. Channels reach the code either through the options or
 * through `loaded`, which the API stub returns at the time of the request. A test must therefore
 * fill `loaded` before it asks for the button.
 */
const channel = (id: string, ...rights: string[]) =>
  ({
    id,
    rights,
    contentType: 'articles',
    config: { localization: { en_US: { title: `<b>${id}</b>` } } },
  }) as unknown as Channel;
/**
 * The first two channels may be written to; the third has no rights at all.
 */
const [open, other, closed] = [channel('1', 'CONTRIBUTE'), channel('2', 'CONTRIBUTE'), channel('3')];

let loaded: Channel[];
const goTo = vi.fn();

beforeEach(() => {
  // Dialogs are added to the document, so one left by an earlier test would be found by the
  // queries of the next.
  document.body.replaceChildren();
  loaded = [];
  goTo.mockReset();
  vi.stubGlobal('NavigationMgr', { goTo });
  // jsdom does not implement scrolling.
  window.scrollTo = vi.fn() as never;
  Object.assign(we, {
    platform: 'web',
    native: false,
    mobile: true,
    compact: false,
    i18n: { get: (key: string) => key, getContent: (texts: Record<string, unknown>) => texts.en_US },
    authMgr: {
      // Grants exactly the rights listed in the record, and none if there is no list.
      hasRight: (right: string, rights?: string[]) => !!rights?.includes(right),
      getWebURL: () => 'https://web.example',
      getSessionID: () => 's1',
      hasPreventTracking: () => true,
    },
    api: { getMenuItemNewsfeed: () => new Deferred<object>().resolve({ data: loaded }).promise() },
  });
});

/**
 * Reduces the three outcomes to one comparable value: the button's class name, undefined if the
 * request succeeds without a button, or "refused" if it fails.
 */
const describeButton = (options: Omit<CreatePostOptions, 'asOverlay'>) =>
  new Promise(resolve => {
    getCreatePostButton({ asOverlay: false, ...options })
      .done(button => resolve(button?.className))
      .fail(() => resolve('refused'));
  });

// Missing rights end in two ways: a single channel gives no button, while several make the request
// fail. With `isAllowed`, the button for a selection appears even though no channels have been
// loaded.
test.each<[string, Omit<CreatePostOptions, 'asOverlay'>, Channel[], string | undefined]>([
  ['no channels', {}, [], 'refused'],
  ['the only channel', { channels: [open] }, [], 'create-link'],
  ['the only channel, without the right to write', { channels: [closed] }, [], undefined],
  ['several channels', { channels: [open, closed] }, [], 'create-link open-selection'],
  ['several channels, without the right to write', { channels: [closed, closed] }, [], 'refused'],
  ['a news page', { menuItemID: 'm' }, [open, other], 'create-link open-selection'],
  ['a news page without channels', { menuItemID: 'm' }, [], 'refused'],
  ['channels that are loaded later', { menuItemID: 'm', isAllowed: true }, [], 'create-link open-selection'],
])('the create-post button for %s', async (_name, options, channels, expected) => {
  loaded = channels;
  expect(await describeButton(options)).toBe(expected);
});

test('the button on a phone is an icon with a label, at the given position', async () => {
  for (const channels of [[open], [open, other]]) {
    const button = await getCreatePostButton({ channels, asOverlay: true, position: 'right right-2' });
    // A single channel gets an ordinary edit button, which has a different class from the button
    // that opens a selection.
    const kind = channels.length > 1 ? 'create-post' : 'admin-link';
    expect(button?.innerHTML).toBe(
      `<button class="we-icon header-button-${kind} we-icon-e right right-2" type="button" aria-label="feed.create.long">e</button>`,
    );
  }
});

test('throws if a required option is missing', () => {
  // The cast hides the missing option from the type checker. The error is thrown at once, not
  // through the promise, so the call is wrapped in a function.
  expect(() => getCreatePostButton({ menuItemID: 'm' } as CreatePostOptions)).toThrow('asOverlay');
});

test('a new post opens in the chosen channel, or directly in the only one', async () => {
  const choose = async (channels: Channel[]) => {
    const button = await getCreatePostButton({ channels, menuItemID: 'm', isAllowed: true, asOverlay: true });
    button?.click();
  };
  // The editor opens some time after the click, so this retries. Calls add up during the test, but
  // each step expects another ID than the one before, so an old call cannot satisfy it.
  const started = (channelID: string) =>
    vi.waitFor(() =>
      expect(goTo).toHaveBeenLastCalledWith('/editor', expect.objectContaining({ channelID })),
    );

  await choose([open, other, closed]);
  // Three channels are given, but only the two with the right to write are offered.
  await vi.waitFor(() => expect(document.querySelectorAll('.dialog .item')).toHaveLength(2));
  const entry = document.querySelector<HTMLElement>('.dialog [select-item-id="2"] .item-action');
  expect(entry?.textContent).toBe('2');
  entry?.click();
  await started('2');
  expect(goTo.mock.lastCall?.[1].link).toBe('/admin/plugin/news/2/new');

  // Only one of these can be written to, so no dialog opens, and the link carries minimalUI=true,
  // unlike after a choice.
  await choose([open, closed]);
  await started('1');
  expect(goTo.mock.lastCall?.[1].link).toBe('/admin/plugin/news/1/new?minimalUI=true');

  // With an empty list the channels come from the API. The only one opens directly, although its
  // record has no rights.
  loaded = [closed];
  await choose([]);
  await started('3');

  loaded = [];
  await choose([]);
  await vi.waitFor(() => expect(document.querySelector('.dialog .blank-slate')).not.toBeNull());
});

// The left side is used only on iOS, for a page that is neither a main page nor an overlay. Both
// kinds of button must agree on this.
test.each([
  ['ios', {}, 'left'],
  ['ios', { isMainPage: true }, 'right'],
  ['ios', { asOverlay: true }, 'right'],
  ['android', {}, 'right'],
] as const)('header buttons on %s with %j are placed %s', (platform, options, position) => {
  we.platform = platform;
  expect(getAdminLink({ link: '/admin/plugin/page/1', text: 'Edit', ...options })?.position).toBe(position);
  expect(getPluginAdminLink({ link: 'https://a.example', ...options })?.position).toBe(position);
});

test('the phone app links to the administration on the web', () => {
  we.native = 'ios';
  const button = getAdminLink({ link: '/admin/plugin/page/1', text: 'Edit' });
  // Without a `fullEditorLink`, the path is put behind the web address and the session ID is
  // added.
  expect(button?.getAttribute('href')).toBe('https://web.example/admin/plugin/page/1?sessionID=s1');
  expect(getAdminLink({ text: 'Edit' })).toBeUndefined();
});
