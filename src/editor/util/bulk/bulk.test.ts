// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { buildChannel, buildPost, setUpApp } from '~/testing';
import { copyPosts, deletePosts, movePosts, publishPosts, unpublishPosts } from './index';

/**
 * Also the current channel in most tests. It allows push only, so the tests that need other
 * notifications pass their own channel.
 */
const channel = buildChannel({ id: 'here', notificationChannelsAllowed: ['push'] });
const drafts = ['p1', 'p2'].map(id => buildPost({ id, channel, published: undefined }));
const published = ['p1', 'p2'].map(id => buildPost({ id, channel }));
/**
 * One mock stands for updating, creating and deleting, so the same expectations work for all
 * operations.
 */
const request = vi.fn();
const onDone = vi.fn();
let navigation: ReturnType<typeof setUpApp>['navigation'];

const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;

/**
 * Waits until the button is usable, since some dialogs first have to load their channels. After
 * the click, it waits until no open dialog has a disabled button, which is true both when the
 * dialog has closed and when it stays open after an error.
 */
async function confirm() {
  await vi.waitFor(() => expect(find('.ok-button').matches('.disableButton, :disabled')).toBe(false));
  find('.ok-button').click();
  await vi.waitFor(() => expect(find('.dialog.open .ok-button:disabled')).toBeNull());
}

/**
 * Must run before the dialog is opened, because the select asks for the channels while the dialog
 * is being set up.
 */
function setChannels(...data: object[]) {
  Object.assign(trovane, { spaceMgr: { getInstallations: async () => ({ data }) } });
}

// `setUpApp` comes first because the lines below replace parts of the globals. Dialogs left over
// from an earlier test are removed, or `find` could return their buttons.
beforeEach(() => {
  ({ navigation } = setUpApp());
  document.body.replaceChildren();
  request.mockReset().mockResolvedValue({});
  onDone.mockReset();
  Object.assign(we, { api: { updateArticle: request, createArticle: request, deleteArticle: request } });
  // Of these, only "there" qualifies as the target of a move: "pictures" has another content type,
  // and "here" is the current channel.
  setChannels(
    channel,
    buildChannel({ id: 'pictures', contentType: 'pictures' }),
    buildChannel({ id: 'there' }),
  );
});

test.each([
  ['publish', () => publishPosts(drafts, channel, onDone)],
  ['unpublish', () => unpublishPosts(published, onDone)],
  ['delete', () => deletePosts(published, onDone)],
  ['copy', () => copyPosts(published, channel, onDone)],
])('%s stays open after a failure, and a retry only repeats failed requests', async (name, open) => {
  // The first post succeeds and the second fails. Later calls use the default from `beforeEach`,
  // so the retry succeeds.
  request.mockResolvedValueOnce({}).mockRejectedValueOnce({ type: 'unknown-error' });
  open();
  await confirm();
  // Some posts have changed, so the list is refreshed. Copies may be in another one.
  expect(onDone.mock.calls).toEqual(name === 'copy' ? [] : [[{ type: 'unknown-error' }]]);
  await confirm();
  // Two requests in the first round and one in the second. The third must equal the second, which
  // is the one that failed.
  expect(request).toHaveBeenCalledTimes(3);
  expect(request.mock.calls[2]).toEqual(request.mock.calls[1]);
  // The empty argument list shows that `onDone` was called without an error this time, and null
  // that the dialog has closed.
  expect([onDone.mock.lastCall, find('.dialog.open')]).toEqual([[], null]);
});

// Covers the three forms of the request: the allowed channels as text, null if the user switches
// the notification off, and no such field if the channel allows none.
test.each([
  [['push', 'email'], false, { published: true, notificationChannels: 'push, email' }],
  [['email'], true, { published: true, notificationChannels: null }],
  [[], false, { published: true }],
] as const)(
  "publishes only drafts, with the channel's notifications %j, switched off: %s",
  async (allowed, isOff, body) => {
    // The empty entry is ignored and does not count, so two posts are given. One of them is a
    // draft, hence "1 of the 2" and a single request for p1.
    publishPosts([drafts[0], null, published[1]], { notificationChannelsAllowed: [...allowed] });
    expect(find('.dialog').textContent).toContain('Publish 1 of the 2');
    if (isOff) find('.switch').click();
    await confirm();
    expect(request.mock.calls).toEqual([['p1', body]]);
  },
);

// No channel is chosen by hand, so both copies go to the preselected one, "here". The two posts
// differ only in ID and sharing URL, so the URL must decide which copy loses its sharing.
test('copying to a channel outside the public area removes direct share links, but no others', async () => {
  const share = (id: string, url: string) =>
    buildPost({ id, sharingEnabled: true, sharingURLs: { default: url } });
  copyPosts([share('p1', 'https://app.example/article/p1'), share('p2', 'https://other.example')], channel);
  await confirm();
  expect(request.mock.calls.map(([target, body]) => [target, body.sharingEnabled, body.sharingURLs])).toEqual(
    [
      ['here', false, undefined],
      ['here', true, { default: 'https://other.example' }],
    ],
  );
});

// The last argument of `movePosts` stands for saving the open changes. If it resolves to false,
// neither a request nor a navigation may follow. Otherwise the post is moved to "there", the only
// target, and the app goes to that channel.
test.each([
  [true, [['p1', { channelID: 'there' }]], [['/admin/plugin/news/there/', { ignoreHasChanged: true }]]],
  [false, [], []],
])('moves to another channel of the same type, after saving: %s', async (isSaved, requests, navigations) => {
  movePosts([published[0]], channel, onDone, async () => isSaved);
  await confirm();
  expect([request.mock.calls, navigation.goTo.mock.calls]).toEqual([requests, navigations]);
});

// The only channel is the current one, which is not offered for a move. The click must have no
// effect: the missing `disabled` attribute shows that the button never entered its loading state.
test('nothing can be moved without another channel', async () => {
  setChannels(channel);
  movePosts(published, channel);
  await vi.waitFor(() => expect(find('select').textContent).toBe('No channels found'));
  find('.ok-button').click();
  expect(find('.ok-button').hasAttribute('disabled')).toBe(false);
});
