// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { authMgr } from '~/foundation/server/session/authMgr';
import { ChannelModel } from './ChannelModel';
import { PostModel } from './PostModel';
import { channel, post, setUp } from './testNews';

// Checks the texts, links, author, acknowledgement and sharing that a post model derives from its
// record. Most tests vary the fixtures from testNews and compare getters with literal results,
// where translated texts appear as their keys. The web address must be mocked after `setUp`, since
// that call restores all mocks first.
beforeEach(() => {
  setUp();
  vi.spyOn(authMgr, 'getWebURL').mockReturnValue('https://app.example');
});

const author = { id: 'u', firstName: 'Ada', lastName: 'Brandt' } as Post['author'];
/**
 * The channel fixture has no `displayAuthor`, which counts as hiding authors, so tests of names
 * need this variant.
 */
const open = channel({ displayAuthor: true });

test('a post without contents still has links, and empty texts', () => {
  // Has no contents, channel or counters, so each getter below must reach its last fallback.
  const bare = new PostModel({ id: 'p', entityType: 'post' } as Post);
  expect([bare.title, bare.teaser, bare.content, bare.channelTitle, bare.likeCount]).toEqual([
    '',
    '',
    '',
    '',
    0,
  ]);
  expect([bare.link, bare.channelLink, bare.primaryMediaLayout]).toEqual([
    '/content/news/post/p',
    undefined,
    'big-first',
  ]);
  expect(ChannelModel.getChannelLink('c')).toBe('/content/news/archive/c/posts/0');
});

// Columns are the case, the changes to the post, the expected name and the expected link. The last
// row keeps the fixture's own channel: it hides the name, but the profile link does not depend on
// the channel.
test.each<[string, Partial<Post>, string | undefined, string | undefined]>([
  ['a colleague', { author, channel: open }, 'Ada Brandt', '/profile/u'],
  ['a deleted user', { authorID: 'x', channel: open }, 'user.deleted', '/profile/x'],
  [
    'an external source',
    { source: { name: 'Gazette', externalLink: 'https://x.example' }, channel: open },
    'Gazette',
    'https://x.example',
  ],
  [
    'an external source with an unsafe URL',
    { source: { externalLink: 'javascript:alert(1)' }, channel: open },
    'rendering.source.external',
    undefined,
  ],
  ['the app', { channel: open }, 'app.title', undefined],
  ['a colleague, in a channel that hides authors', { author }, undefined, '/profile/u'],
])('written by %s', (_name, more, name, link) => {
  const model = new PostModel(post('p', more));
  expect([model.authorName, model.authorLink]).toEqual([name, link]);
  // Turns every whitelabel option on, including the one that disables profiles. This removes
  // external links too, because the option is checked before the source.
  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(true as never);
  expect(model.authorLink).toBeUndefined();
});

// Only a boolean is taken as an answer. A missing one or the string "no" counts as acknowledged,
// so nobody is asked again.
test.each([
  [undefined, true],
  [{ isAcknowledged: false }, false],
  [{ isAcknowledged: 'no' }, true],
])('acknowledgement %j counts as %s', (acknowledgements, expected) => {
  const asked = {
    acknowledgingAllowed: true,
    acknowledgingEnabled: true,
    acknowledgements,
  } as unknown as Post;
  expect(new PostModel(post('p', asked)).isAcknowledged).toBe(expected);
  // Without the feature the result is false, whatever the answer says.
  expect(new PostModel(post('p', { ...asked, acknowledgingEnabled: false })).isAcknowledged).toBe(false);
});

test('splits an update into text and media, and shares it as plain text', () => {
  const picture = '<img src="https://x.example/a.jpg" width="40" height="30">';
  const content = `<p>A <b>bird</b></p><div class="media-box">${picture}</div>`;
  // The post has no type of its own and becomes an update through this channel.
  const channelOfUpdates = channel({ contentType: 'updates' });
  const update = new PostModel(post('p', { channel: channelOfUpdates, author }, { content }));
  expect([update.content, update.mediaBox?.map(({ type }) => type)]).toEqual([
    '<p>A <b>bird</b></p>',
    ['image'],
  ]);
  // The key and the name touch because the prefix is joined without a separator.
  expect([update.shareContent(), update.shareSubject]).toEqual([
    'A bird',
    'post.title.update.prefixAda Brandt',
  ]);
});

test("shares a post's text only together with its link in the app", () => {
  const share = (sharingURLs?: Post['sharingURLs']) =>
    new PostModel(post('p', { contentType: 'articles', sharingURLs }, { teaser: 'Look <i>up</i>.' }))
      .shareInfoNative;
  const url = 'https://app.example/openlink/content/news/article/p';
  expect(share()).toEqual({ url, subject: 'Title p', text: 'Look up.' });
  // A query on the current page must neither end up in the shared link nor stop it from being
  // recognised as the post's own.
  history.replaceState(null, '', '?language=de');
  expect(share()).toEqual({ url, subject: 'Title p', text: 'Look up.' });
  // The page address is shared by the tests of this file and is not reset by `setUp`, so it is
  // restored here.
  history.replaceState(null, '', '/');
  // This address does not contain the post's path, so it is shared without subject and text.
  expect(share({ default: 'https://x.example' })).toEqual({ url: 'https://x.example' });
});

test('titles, labels and captions are decoded as plain text', () => {
  // Combines a bare ampersand, an encoded tag that must stay visible as text, a real tag that must
  // go and a "<" that starts no tag.
  const stored = 'Parts&notes &lt;img src=x&gt; <b>Nord</b> if a<b holds';
  const config = { localization: { en_US: { title: stored } } };
  const contents = { title: stored, teaser: stored, kicker: stored, imageCaption: stored };
  // For pictures the title also serves as content and shared text, so one stored string covers all
  // getters.
  const pictures = { contentType: 'pictures', channel: channel({ config }) } as const;
  const model = new PostModel(post('p', pictures, contents));
  const { channelTitle, title, teaser, kicker, imageCaption, shareSubject } = model;
  // The set has a single entry only if all seven texts are equal.
  expect(
    new Set([channelTitle, title, teaser, kicker, imageCaption, shareSubject, model.shareContent()]),
  ).toEqual(new Set(['Parts&notes <img src=x> Nord if a<b holds']));
  // The title of a picture is its text.
  expect(model.content).toBe('Parts&amp;notes &lt;img src=x&gt; Nord if a&lt;b holds');
});
