/** Opening posts from the feed and by URL, and everything that a reader can do with them. */
import type { BrowserContextOptions, Page, Request } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId } from '../demo/data/installations';
import { postId } from '../demo/data/posts';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile, openForTests } from './support/appForFile';
import { becomes, settles } from './support/becomes';
import { backButton } from './support/header';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';
import { watchShifts } from './support/watchShifts';

// With this flag, the content below overlays is also hidden from screen readers on phones.
const app = appForFile({ flags: '+accessibility' });
/** The page of a reader. */
let ada: Page;
/** The page of an editor. */
let jonas: Page;
// The tests below share these two pages, so a page starts a test wherever the previous one left
// it. Tests that need a known post navigate to it first, and tests that need another device start
// a page of their own.
openForTests(app, async () => {
  [ada, jonas] = await Promise.all([start(), start(desktop, 'jonas.weber')]);
});

/**
 * The kind becomes a part of the path: addressOf('7', 'picture') gives /content/news/picture/7.
 */
const addressOf = (id: string, kind = 'article') => `/content/news/${kind}/${id}`;
/**
 * A locator is evaluated again at each use, so it still finds the button after the app has
 * rendered the post anew.
 */
const action = (page: Page, name: string) => page.locator(`.page.post .actions .action-${name}`);
/**
 * The child combinator keeps this to the post's own content element, not to an element of that
 * class deeper inside.
 */
const text = (page: Page) => page.locator('.page.post .feed-post > .content');

/**
 * Opens another page and signs in, by default as the reader. A caller that needs the page for one
 * test only has to close its context.
 */
async function start(options: BrowserContextOptions = desktop, userName?: string) {
  const page = await app.open('/', options);
  await signIn(page, userName);
  // Wait until the start is complete.
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  return page;
}

/**
 * Navigates within the running app. The tests for sharing and scripts rely on that, because they
 * put functions on window or navigator beforehand, and a page load would discard them. Waiting for
 * the id ensures that a post shown before is not mistaken for the new one.
 */
async function open(page: Page, id: string, kind?: string) {
  await page.evaluate(path => NavigationMgr.goTo(path), addressOf(id, kind));
  await page.locator(`.page.post .feed-post[data-post-id="${id}"]`).waitFor();
}

/** Publishes a post. */
const write = (contents: object) =>
  jonas.evaluate(
    async ([channelID, texts]) => {
      // Runs in the editor's page, where `we` is a global. The post is published at once so that
      // the reader can open it, and with liking, commenting and sharing enabled because the tests
      // use those buttons.
      const post = await we.api.createArticle(channelID, {
        contents: { en_US: texts },
        published: true,
        likingEnabled: true,
        commentingEnabled: true,
        sharingEnabled: true,
      });
      return post.id;
    },
    [installationId('company'), contents] as const,
  );

/** Found and measured in one step, because a refresh of the list replaces its cards. */
const cardTop = (page: Page, id: string) =>
  page.evaluate(selector => {
    // A missing card makes this throw in the page, so the call rejects instead of returning a
    // position.
    const { top } = (document.querySelector(selector) as Element).getBoundingClientRect();
    return Math.round(top);
  }, `.page.feed .feed-post[data-post-id="${id}"]`);

// The first value of each row only fills the %s in the title, which is why the test ignores it.
test.each([
  ['phone', phone],
  ['desktop', desktop],
])(
  'on a %s a post opens from the feed without waiting for a response, and Back restores the position',
  async (_, options) => {
    const page = await start(options);
    const id = postId('moments', 1);
    const card = page.locator(`.page.feed .feed-post[data-post-id="${id}"]`);
    await card.locator('.content').scrollIntoViewIfNeeded();
    // Scrolls a little beyond the card's own alignment, so that Back has to restore an exact
    // offset and not merely bring the card into view.
    await page.mouse.wheel(0, 130);
    // This is the reference for both comparisons below, so it has to be read once scrolling has
    // ended. A value from the middle of the movement could not be reached again.
    const top = await settles(() => cardTop(page, id));
    // The response is withheld until `respond` is called. The post has to appear before that, so
    // it can only come from data that the app already has.
    const respond = await holdBack(page, `**/api/posts/${id}`);
    await card.locator('.content').click({ position: { x: 20, y: 8 } });
    await page.locator(`.page.post .feed-post[data-post-id="${id}"]`).waitFor();
    respond();

    // Phones use the app's own button and desktops the history of the browser. Comparing by
    // identity works because the table holds the same `phone` object.
    if (options === phone) await page.locator(`.page.post ${backButton}`).click();
    else await page.goBack();
    await page.locator('.page.post').waitFor({ state: 'detached' });
    await becomes(() => cardTop(page, id), top);
    // The position must not change when the list is refreshed.
    await page.waitForLoadState('networkidle');
    // Read once without retrying, so that a list which jumped during the refresh fails here.
    expect(await cardTop(page, id)).toBe(top);
    await page.context().close();
  },
);

test('a reader likes, bookmarks, acknowledges and comments on a post, and the feed shows it', async () => {
  const page = ada;
  const id = postId('company', 3);
  await open(page, id);
  const before = await text(page).locator('.likes').innerText();
  // The post may already be liked, so the expected state is derived from this one: 'true' must
  // become 'false', and 'false' or a missing attribute must become 'true'.
  const wasLiked = await action(page, 'like').getAttribute('aria-checked');
  await action(page, 'like').press('Enter');
  await becomes(() => action(page, 'like').getAttribute('aria-checked'), String(wasLiked !== 'true'));
  // Only a change of the text is required, because its wording depends on who liked the post
  // before.
  await becomes(async () => (await text(page).locator('.likes').innerText()) === before, false);
  // The button must keep the focus for keyboard users.
  await becomes(() => action(page, 'like').evaluate(button => button === document.activeElement), true);

  await action(page, 'bookmark').click();
  await becomes(() => action(page, 'bookmark').getAttribute('aria-checked'), 'true');
  // The second click removes the bookmark again, which tests the way back and leaves the post as
  // it was.
  await action(page, 'bookmark').click();
  await becomes(() => action(page, 'bookmark').getAttribute('aria-checked'), 'false');

  await page.getByRole('button', { name: 'Acknowledge as read' }).click();
  await page.getByText('Acknowledged as read!').waitFor();
  // Counts across the whole page, so the button must be gone everywhere and not just in the post's
  // action bar.
  await becomes(() => page.locator('.action-acknowledge').count(), 0);
  expect(await page.locator('.page.post .badge-acknowledge').innerText()).toBe('Acknowledged');

  const comments = text(page).locator('.comments');
  // Takes the number at the start of the text: '4 comments' gives 4, and '5 comments' is expected
  // after sending. A text without a leading number would give NaN and fail the comparison.
  const count = Number.parseInt(await comments.innerText(), 10);
  await page.locator('.comment').first().waitFor();
  await action(page, 'comment').click();
  // The keys go to whatever has the focus, so this works only if the comment button has moved the
  // focus into the form.
  await page.keyboard.type('All clear.');
  await page.getByRole('button', { name: 'Send' }).click();
  await becomes(() => comments.innerText(), `${count + 1} comments`);

  // Looks at the cached post in addition to the page. If the post is not cached, both values are
  // undefined and the comparison fails, rather than the script throwing.
  const { isAcknowledged, total } = await page.evaluate(postID => {
    const post = we.cacheMgr.getPost(postID);
    return { ...post?.acknowledgements, total: post?.comments.total };
  }, id);
  expect([isAcknowledged, total]).toEqual([true, count + 1]);
});

test('the comment button focuses the form for the first comment, and the likes open a list of people', async () => {
  const page = ada;
  // A newly created post has no comments yet, which the first part of this test needs.
  const quiet = await write({
    title: 'Quiet',
    content: '<p>Quiet.</p>',
  });
  await open(page, quiet);
  await action(page, 'comment').click();
  await becomes(() => page.evaluate(() => document.activeElement?.tagName), 'TEXTAREA');
  // Unlike `open`, this loads the whole page, so the address ending in /comments has to work as an
  // entry point too. The path is resolved against the current origin.
  await page.goto(new URL(`${addressOf(quiet)}/comments`, page.url()).href);
  await page.getByLabel('Write a comment ...').waitFor();

  await open(page, postId('company', 0));
  await text(page).locator('.likes a').click();
  const people = page.locator('.dialog .user-list-item');
  // The list starts with 20 people, and the rest are added only while scrolling.
  await becomes(() => people.count(), 20);
  // Wheel events go to the element under the pointer, so without this the page behind the dialog
  // could scroll instead.
  await page.locator('.dialog').hover();
  // Each attempt scrolls again before counting. One long scroll would not do, because the list
  // grows and its end moves down until all 48 people are there.
  await becomes(async () => {
    await page.mouse.wheel(0, 2000);
    return people.count();
  }, 48);
  await page.keyboard.press('Escape');
  await page.locator('.dialog').waitFor({ state: 'detached' });

  const small = await start(phone);
  await open(small, postId('company', 0));
  await text(small).locator('.likes a').click();
  // The index starts at 0, so this waits for the twentieth person. On a phone the list is a page
  // of its own and not a dialog.
  await small.locator('.page.userList .user-list-item').nth(19).waitFor();
  await small.locator(`.page.userList ${backButton}`).click();
  await small.locator('.page.userList').waitFor({ state: 'detached' });
  expect(await text(small).isVisible()).toBe(true);
  await small.context().close();
});

test("a post is shared with the system's dialog, or by links and email", async () => {
  const page = ada;
  // The title contains a bare ampersand, typographic quotes and a tag. Shared text must be plain:
  // the tag disappears, its word stays, and the teaser's &amp; becomes &.
  const title = 'Tea & “cake” <b>now</b>';
  const id = await write({ title, teaser: 'R&amp;D bakes.' });
  // Replaces the system's dialog with a function that records what it is given. It returns a
  // promise without a value, as the real one does.
  await page.evaluate(() => {
    const shared: unknown[] = [];
    Object.assign(window, { shared });
    Object.assign(navigator, { share: async (content: unknown) => void shared.push(content) });
  });
  await open(page, id);
  await action(page, 'share').click();
  const shared = () => page.evaluate(() => (window as unknown as { shared: object[] }).shared[0]);
  await becomes(shared, {
    url: expect.stringMatching(new RegExp(`/openlink/content/news/article/${id}$`)),
    title: 'Tea & “cake” now',
    text: 'R&D bakes.',
  });

  // Without navigator.share the same button has to fall back to the app's own dialog with links.
  await page.evaluate(() => Object.assign(navigator, { share: undefined }));
  await action(page, 'share').click();
  const links = page.locator('.dialog .item-action');
  await becomes(() => links.count(), 4);
  const addresses = await links.evaluateAll(all => all.map(link => link.getAttribute('href') ?? ''));
  // Compares the decoded parameters instead of whole addresses, so the encoding is checked through
  // its result. This works for the email link as well, whose subject and body are query
  // parameters.
  const queries = addresses.map(address => Object.fromEntries(new URL(address).searchParams));
  const url = expect.stringMatching(new RegExp(`/article/${id}$`));
  // The comparison depends on the order of the links. They differ in what they carry: the first
  // passes only the address, and the last puts the address at the end of the email's body.
  expect(queries).toEqual([
    { u: url },
    { url, text: 'Tea & “cake” now' },
    { url, title: 'Tea & “cake” now', summary: 'R&D bakes.' },
    { subject: 'Tea & “cake” now', body: expect.stringMatching(new RegExp(`with you: .+/article/${id}$`)) },
  ]);
});

test('a post in another language can be translated, and the original shown again', async () => {
  const page = ada;
  await open(page, postId('company', 9));
  const title = page.locator('.page.post h3').first();
  const original = await title.innerText();
  expect(await title.getAttribute('lang')).toBe('de-DE');
  // Comments that arrive later could change the height of the page, so they have to be there
  // before the scroll position is noted.
  await page.locator('.comment').first().waitFor();
  const toggle = page.locator('.translation-toggle button');
  await toggle.scrollIntoViewIfNeeded();
  const scrollY = await page.evaluate(() => window.scrollY);
  await toggle.press('Enter');
  // The changed label shows that the translation has arrived. The following checks of title,
  // language and scroll position do not retry, so they depend on this wait.
  await page.getByText('See original').waitFor();
  expect(await title.innerText()).not.toBe(original);
  // The German original is marked with its language, and the translation must not keep that mark,
  // or a screen reader would pronounce it as German.
  expect(await title.getAttribute('lang')).toBeNull();
  expect(await page.evaluate(() => window.scrollY)).toBe(scrollY);
  await becomes(() => toggle.evaluate(button => button === document.activeElement), true);
  await toggle.press('Enter');
  await becomes(() => title.innerText(), original);
});

test('pictures open full screen, starting with the clicked one, and Back closes them', async () => {
  const page = ada;
  await open(page, postId('company', 0));
  // Undefined means that no viewer is open, so the same function serves to wait for opening and
  // closing.
  const index = () => page.evaluate(() => globalThis.pswp?.currIndex);
  await page.locator('.page.post .post-image img').press('Enter');
  await becomes(index, 0);
  expect(await page.evaluate(() => globalThis.pswp?.getNumItems())).toBe(5);
  await page.keyboard.press('Escape');
  await becomes(index, undefined);
  await text(page).locator('.picture-gallery figure').nth(2).click();
  // The header image has index 0 and the gallery follows it, so the third figure, nth(2), is
  // picture 3 of the viewer.
  await becomes(index, 3);
  await page.goBack();
  await becomes(index, undefined);
  // Back must use up only the viewer's step in the history and leave the post open.
  expect(await text(page).isVisible()).toBe(true);
});

test('a missing or unreachable post shows an error, and loads once the connection is back', async () => {
  const id = await write({ title: 'Soon gone', content: '<p>Read me.</p>' });
  // Does not wait for the post as `open` does, because here an error appears in its place.
  const goTo = () => ada.evaluate(path => NavigationMgr.goTo(path), addressOf(id, 'post'));
  const reload = ada.locator('.page.post .blank-slate button');
  await ada.context().setOffline(true);
  await goTo();
  await reload.waitFor();
  // The reload button is not clicked. The return of the connection alone has to load the post.
  await ada.context().setOffline(false);
  await ada.getByText('Read me.').waitFor();

  await jonas.evaluate(async postID => void (await we.api.deleteArticle(postID)), id);
  // Loading the page anew discards what it holds in memory, so the deleted post cannot simply stay
  // on display.
  await ada.reload();
  await reload.waitFor();
  expect(await ada.getByText('Read me.').count()).toBe(0);
});

test('two people at once: each sees what the other has done, and an editor’s changes arrive', async () => {
  const id = await write({ title: 'Lift out of order', content: '<p>Take the stairs.</p>' });
  // Both open the post before anybody likes it. The editor's page therefore starts without the
  // reader's like and has to show it after his own click.
  for (const page of [ada, jonas]) await open(page, id);
  await action(ada, 'like').click();
  await becomes(() => text(ada).locator('.likes').innerText(), 'You like this');
  await action(jonas, 'like').click();
  await becomes(() => text(jonas).locator('.likes').innerText(), 'You and one person like this');

  // The editor does the same after saving.
  await jonas.evaluate(async postID => {
    const contents = { en_US: { title: 'The lift runs again' } };
    const post = await we.api.updateArticle(postID, { contents });
    // Hands the saved post to the open page, which updates the editor's view without a reload. The
    // reader's page sees the new title after reloading.
    we.ui.post?.refresh(post);
  }, id);
  await becomes(() => jonas.locator('.page.post h3').first().innerText(), 'The lift runs again');
  await ada.reload();
  await becomes(() => ada.locator('.page.post h3').first().innerText(), 'The lift runs again');
  await becomes(() => text(ada).locator('.likes').innerText(), 'You and one person like this');

  await jonas.evaluate(async postID => {
    const post = await we.api.updateArticle(postID, { published: false });
    // With an empty list of rights the editor may no longer see the unpublished post, and the app
    // has to leave it for the feed.
    we.ui.post?.refresh({ ...post, rights: [] });
  }, id);
  await jonas.locator('.page.feed').waitFor();
});

/** Each of these would call `ran` if the app did not prevent it. */
const attempts = [
  '<script>ran(1)</script>',
  '<img src="x" onerror="ran(2)">',
  '<svg onload="ran(3)"><animate onbegin="ran(3)" attributeName="x" dur="1s"/></svg>',
  '<a href="javascript:ran(4)">x</a><a href="java&#9;script:ran(4)">x</a>',
  '<a class="attachment plugin pdf" href="javascript:ran(5)"><span class="inner"><span class="title">x</span></span></a>',
  '<iframe src="javascript:parent.ran(6)"></iframe>',
  '<p style="background: url(javascript:ran(7))" onclick="ran(7)">x</p>',
  '<button class="action-share" onclick="ran(8)">x</button>',
  `<div class="picture-gallery two"><figure class="gallery-image" data-src='x" onerror="ran(9)' title='"><img src=x onerror=ran(9)>' width="9" height="9"></figure></div>`,
  `<div class="video" data-url="javascript:ran(10)" data-html="${encodeURIComponent('<video onerror="ran(10)"></video><img src=x onerror=ran(10)>')}"><div class="blocker"></div></div>`,
  '&lt;img src=x onerror=ran(11)&gt;',
  '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=ran(12)&gt;">',
];

test('nothing that somebody writes into a post runs a script', async () => {
  const page = jonas;
  // The quotation mark would end the src attribute if the address were inserted into HTML
  // unescaped, and the rest would become an event handler.
  const image = { url: 'x" onerror="ran(20)', width: 900, height: 500 };
  const id = await write({
    ...Object.fromEntries(
      ['title', 'teaser', 'kicker', 'subtitle', 'imageCaption'].map(name => [name, attempts.join('–')]),
    ),
    content: attempts.join('<p>–</p>'),
    image: { original: image, wide_first: image, wide: image },
  });
  // The recorders have to exist before the post is opened, since some attempts would run while it
  // is rendered. Each passes its number, so a failure names the attempt that got through.
  await page.evaluate(postID => {
    const calls: number[] = [];
    Object.assign(window, { calls, ran: (attempt: number) => calls.push(attempt) });
    // Also catches script addresses that are handed to window.open, and keeps the clicks below
    // from opening windows.
    Object.assign(window, { open: (address: string) => /script/.test(address) && calls.push(30) });
    return we.api.getArticle(postID).then(post => {
      const source = {
        type: 'feed',
        name: '<img src=x onerror=ran(21)>',
        externalLink: 'javascript:ran(21)',
      };
      // The source is put only into this page's cache, in place of the author, so that its name
      // and link are rendered as well.
      we.cacheMgr.savePost({ ...post, author: undefined, authorID: undefined, source });
    });
  }, id);
  await open(page, id);
  await text(page).locator('.video .play').waitFor();
  await page.locator('.page.post .feed-post').evaluate(post => {
    // The list is static, so elements that an earlier click removes are still clicked. SVG
    // elements have no click method, hence the optional call.
    for (const element of post.querySelectorAll<HTMLElement>('*')) element.click?.();
  });
  // Errors of images and starting animations are reported later, and there is no event to wait for
  // when nothing is supposed to happen.
  await page.waitForTimeout(500);
  expect(await page.evaluate(() => (window as unknown as { calls: number[] }).calls)).toEqual([]);
});

test('the ids and classes in a post do not replace parts of the app', async () => {
  const page = jonas;
  const id = await write({
    title: 'Canteen',
    content:
      '<p id="pswp">Menu</p><p id="nativeBridgeOne">Menu</p><h2 id="menu">Menu</h2>' +
      '<button class="action-acknowledge">Menu</button><div class="actions"><button class="action-like">Menu</button></div>',
  });
  await open(page, id);
  const calls: string[] = [];
  const note = (request: Request) =>
    request.method() === 'POST' && calls.push(new URL(request.url()).pathname);
  page.on('request', note);
  // Three elements with ids and two buttons. It shows that they were kept in the post, so the
  // clicks below do test something.
  expect(await text(page).getByText('Menu').count()).toBe(5);
  for (const button of await text(page).getByRole('button', { name: 'Menu' }).all()) await button.click();
  // The child combinators select the app's own button, because the post contains an element with
  // the same classes.
  const like = page.locator('.page.post .feed-post > .actions > .action-like');
  await like.click();
  await becomes(() => like.getAttribute('aria-checked'), 'true');
  page.off('request', note);
  // Only the app's like button may send a request for this post. A second entry would mean that a
  // button from the content was taken for a real one.
  expect(calls.filter(path => path.includes(id))).toHaveLength(1);

  // Navigating would fail if the ids replaced the globals of the photo viewer and the native bridge.
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  await page.locator('.page.post').waitFor({ state: 'detached' });
});

test.each([
  ['phone', phone],
  ['desktop', desktop],
])('on a %s all kinds of posts are accessible, and do not shift', async (_, options) => {
  const page = options === phone ? await start(phone, 'jonas.weber') : jonas;
  // Has to start before the first post is opened, because shifts happen while a post loads.
  await watchShifts(page, '.page.post');
  const kinds = { article: postId('company', 9), picture: postId('moments', 0), update: postId('shift', 0) };
  for (const [kind, id] of Object.entries(kinds)) {
    await open(page, id, kind);
    // A post has either comments or an invitation to write the first one. Both mean that this
    // section has been rendered.
    await page.locator('.comment, .comments-bethefirst').first().waitFor();
    await page.waitForLoadState('networkidle');
    expect(await findAccessibilityViolations(page, '.page.post'), kind).toEqual([]);
  }
  // Checked once at the end, so it covers the shifts of all three posts.
  expect(await page.evaluate(() => (window as unknown as { moved: string[] }).moved)).toEqual([]);
});
