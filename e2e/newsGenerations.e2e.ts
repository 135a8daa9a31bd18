/** Reading the news in each generation of its pages, and functions that only the component pages have. */
import type { BrowserContextOptions, Locator, Page, Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId, menuId } from '../demo/data/installations';
import { personId } from '../demo/data/people';
import { newId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes } from './support/becomes';
import { editorOf, pressEditorLink } from './support/editor';
import { openChannelSettings } from './support/header';
import { createGate, holdBack } from './support/holdBack';
import { publish } from './support/publish';
import { signIn } from './support/signIn';

/**
 * Runs reading scenarios against several generations of the news pages, which are chosen by
 * feature flags. `start` sets the flags, opens and signs in a page and stores it in the shared
 * `page`, so it has to come before the helpers that use it. Changes by other people are played by
 * writing to `app.demo.backend.state`, and slow or failing servers by intercepted requests or by
 * failures set through `app.demo.control`. `CARD` and `POST` cover the markup of the different
 * generations, so that one scenario fits them. Many tests record a position or a count first and
 * compare it after the return.
 */
const generations = {
  older: [],
  current: ['quellish_news_feed'],
  plain: ['quellish_news_feed', 'quellish_plain_feed'],
  routed: ['quellish_client_pages_rework'],
};
/**
 * Taken from the keys, so that `start` accepts no name without a list of flags.
 */
type Generation = keyof typeof generations;
const devices = { phone: { ...phone, deviceScaleFactor: 1 }, desktop };

/**
 * Needs a feed or an archive around the card. The selector ends with the card itself, so that
 * tests can append conditions such as `[data-post-id]` or `.first` to it.
 */
const CARD = ':is(.feed, .archive) :is(.feed-post, .news-feed-post)';
const POST = '.page:is(.post, .feed-post-page)';

const app = appForFile({ isolate: true });
let page: Page;

/**
 * Position in the window, not in the document, so it tells whether scrolling has been restored.
 * Rounding hides fractions of a pixel.
 */
const getTop = (element: Locator) => element.evaluate(node => Math.round(node.getBoundingClientRect().top));
/**
 * Takes the last number of the text: "3 of 12 comments" gives 12. Without a number the result is
 * NaN, which equals no expected count and is not greater than one either.
 */
const getCount = async (element: Locator) => Number((await element.textContent())?.match(/(\d+)\D*$/)?.[1]);
/**
 * `times: 1` lets the next attempt succeed, which the tests of a retry rely on.
 */
const failOnce = (path: string, method: string) =>
  app.demo.control({ failures: [{ path, method, status: 403, times: 1 }] });

async function start(generation: Generation, options: BrowserContextOptions = desktop, userName?: string) {
  const wanted: string[] = generations[generation];
  // Names the unwanted flags too, so that none is left to a default: `current` becomes
  // "+quellish_news_feed,-quellish_plain_feed,-quellish_client_pages_rework".
  const switches = [...generations.plain, ...generations.routed].map(
    flag => (wanted.includes(flag) ? '+' : '-') + flag,
  );
  // Set before the page is opened, so that the first load already belongs to the wanted
  // generation.
  app.demo.control({ flags: switches.join() });
  page = await app.open('/', options);
  await signIn(page, userName);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  await page.locator(CARD).first().waitFor();
}

/** Returns a post of the home feed that can be liked and has comments. */
function findPost() {
  // Runs in the browser: takes the cards in their order on the page and looks their posts up in
  // the cache of the app.
  return page.evaluate(selector => {
    const posts = [...document.querySelectorAll<HTMLElement>(selector)].map(card =>
      we.cacheMgr.getPost(card.dataset.postId),
    );
    // Passes over the first card and over posts with zero comments, because a total of 0 counts as
    // false.
    const post = posts
      .slice(1)
      .find(post => post?.contentType === 'articles' && post.likingEnabled && post.comments?.total);
    // The result is a copy, so `likes` and `comments` keep the values from before the test acts.
    // Without a match, `id` is undefined and `comments` is 0.
    return { id: post?.id, likes: post?.likes, comments: post?.comments?.total ?? 0 };
  }, CARD);
}

async function goBack(device: keyof typeof devices) {
  if (device === 'desktop') await page.goBack();
  else await page.locator(POST).getByRole('button', { name: 'Back' }).click();
  // The post may still lie over the feed during the transition; waiting for its removal lets
  // callers measure the feed.
  await page.locator(POST).waitFor({ state: 'detached' });
}

async function send(form: Locator, text: string) {
  await form.locator('textarea').fill(text);
  await form.locator('.save-comment').click();
  // Finds the comment by its text, so the text must not occur in another comment: `waitFor` fails
  // when two match.
  const comment = page.locator('.comment', { hasText: text });
  await comment.waitFor();
  return comment;
}

test.each(
  (['older', 'current', 'routed'] as const).flatMap(generation =>
    (['phone', 'desktop'] as const).map(device => [generation, device] as const),
  ),
)('%s pages, %s: feed, post, like, comment, reply and Back', async (generation, device) => {
  await start(generation, devices[device]);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  const { id, likes, comments } = await findPost();
  const card = page.locator(`${CARD}[data-post-id="${id}"]`);
  // Centred before it is measured, because the click could otherwise scroll the card into view and
  // make `top` worthless.
  await card.evaluate(node => node.scrollIntoView({ block: 'center' }));
  const top = await getTop(card);
  await card.locator('h2, h3').click({ position: { x: 20, y: 10 } });

  const post = page.locator(POST);
  await post.locator('.comment').first().waitFor();
  await post.getByRole('switch', { name: 'Like' }).click();
  await post.getByRole('switch', { name: 'Like', checked: !likes?.isLiked }).waitFor();
  const comment = await send(
    post.locator('.comment-form:not(.comment-replies *)'),
    `Asked on ${generation} ${device}`,
  );
  await comment.locator('.action-reply').click();
  // Replies are in the element after the comment, not inside it, hence the "+".
  await send(comment.locator('+ .comment-replies .comment-form'), `Answered on ${generation} ${device}`);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  await goBack(device);
  // A like is toggled: 5 becomes 4 if it was set before, and 6 if not.
  await becomes(() => getCount(card.locator('.likes')), (likes?.total ?? 0) + (likes?.isLiked ? -1 : 1));
  // Asks for more than before rather than an exact number, since both a comment and a reply have
  // been sent.
  await becomes(async () => (await getCount(card.locator('.comments'))) > comments, true);
  await becomes(() => getTop(card), top);
  if (device === 'desktop')
    await becomes(() => card.evaluate(node => node.contains(document.activeElement)), true);
});

test.each(['current', 'routed'] as const)(
  '%s post: a translation stays while the page is open, and only there',
  async generation => {
    const [id] = await publish(app.demo, [{ channel: 'company', contents: {} }]);
    const contents = {
      de_DE: { title: 'Die Kantine hat heute zu', content: '<p>Morgen gibt es Suppe.</p>' },
    };
    // Replaces the whole `contents` object, so that German is the one language left and a
    // translation is offered.
    Object.assign(app.demo.backend.state.posts.get(id) ?? {}, { contents });
    await start(generation, phone);
    const headline = page.locator(`${CARD}[data-post-id="${id}"] h2 a`);
    // The second visit must offer "See translation" again, so the first translation may not be
    // remembered.
    for (const _visit of ['first', 'again']) {
      await headline.click();
      await page.locator(`${POST} .rich-text[lang="de-DE"]`).waitFor();
      await page.getByText('See translation').click();
      await page.getByText('Translated automatically').first().waitFor();
      // A return to the app also reloads the feed beneath.
      const reload = page.waitForResponse(/\/dashboard\?(limit=|.*postLimit=3)/);
      // Raised by hand, because the window is not really hidden here; the response is awaited from
      // before this event, so it cannot be missed.
      await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
      await reload;
      await page.waitForTimeout(300);
      expect(await page.getByText('See original').count()).toBe(1);
      // The translated text must no longer be marked as being in another language, so no `lang`
      // may be left in the post.
      expect(await page.locator(`${POST} [lang]`).count()).toBe(0);
      await goBack('phone');
      expect(await headline.textContent()).toBe(contents.de_DE.title);
    }
  },
);

test('a post that is deleted from a content page on a phone leaves its news', async () => {
  const title = 'Short-lived';
  await publish(app.demo, [{ channel: 'company', contents: { title, content: '' } }]);
  await start('current', phone, 'jonas.weber');
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId('start')}`);
  const slide = page.locator('.page.staticPage a', { hasText: title });
  await slide.first().click();
  await page.locator(POST).getByText(title).first().waitFor();
  await pressEditorLink(page);
  for (const name of ['Advanced settings', 'Delete'])
    await editorOf(page).getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'Move to trash' }).click();
  await slide.first().waitFor({ state: 'detached' });
});

test.each(['phone', 'desktop'] as const)(
  '%s: a long feed renders few cards, and Back finds one far down',
  async device => {
    await start('current', devices[device]);
    await page.getByText('Recent News').click();
    await page.locator('.news-feed-channel').first().waitFor({ state: 'detached' });
    // Looks for the index rather than the position among the children, because the list keeps only
    // part of its rows in the document.
    const row = page.locator('.news-feed-list > [data-index="70"]');
    // Scrolls to the last rendered row again and again; further rows appear below it, until one
    // has index 70 or more.
    await becomes(async () => {
      await page
        .locator('.news-feed-list > *')
        .last()
        .evaluate(node => node.scrollIntoView());
      return page
        .locator('.news-feed-list > *')
        .last()
        .evaluate(node => Number(node.dataset.index) >= 70);
    }, true);
    // About 70 rows have been passed, yet fewer than 35 cards exist at once.
    expect(await page.locator(CARD).count()).toBeLessThan(35);

    await row.evaluate(node => node.scrollIntoView({ block: 'center' }));
    const card = page.locator(
      `${CARD}[data-post-id="${await row.locator('article').getAttribute('data-post-id')}"]`,
    );
    const top = await getTop(card);
    await card.locator('.news-feed-post-meta').click({ position: { x: 200, y: 5 } });
    await page.locator('.news-detail-post').waitFor();
    // The list must be restored without loading its pages again.
    await page.route(/limit=15/, route => route.abort());
    await goBack(device);
    await becomes(() => getTop(card), top);
  },
);

test('routed feed: many channels load page by page, also if the first ones have no posts', async () => {
  const { menu, installations, posts } = app.demo.backend.state;
  const [folder] = menu;
  const { children } = folder;
  const [post] = posts.values();
  const addChannels = (name: string, hasPost: boolean) =>
    Array.from({ length: 20 }, (_, index) => {
      // One id serves for the menu entry, the installation and the post, so `filled19` can be
      // looked for as a post.
      const id = `${name}${index}`;
      installations.set(id, { ...installations.get(installationId('company'))!, id });
      if (hasPost) posts.set(id, { ...post, id, channelID: id });
      return { ...children[0], id, installationID: id };
    });
  // The order matters: twenty empty channels come first, so that loading has to go on past them to
  // find a post.
  folder.children = [...addChannels('empty', false), ...children, ...addChannels('filled', true)];
  await start('routed');
  await page.locator(`${CARD}[data-post-id="filled0"]`).waitFor();
  // The last channel must not be loaded before anybody scrolls, which shows that loading stops in
  // between.
  expect(await page.locator(`${CARD}[data-post-id="filled19"]`).count()).toBe(0);
  await becomes(async () => {
    // Repeated inside `becomes`, because a newly loaded part makes the page longer and leaves its
    // end further down.
    await page.mouse.wheel(0, 20_000);
    return page.locator(`${CARD}[data-post-id="filled19"]`).count();
  }, 1);
});

test.each(['older', 'current', 'routed'] as const)(
  '%s pages: an opened post shows what colleagues have written since the feed was loaded',
  async generation => {
    const { state } = app.demo.backend;
    const contents = { title: 'Night bus', content: '<p>At ten.</p>' };
    const [id] = await publish(app.demo, [{ channel: 'company', contents }]);
    // Writes to the store directly, as if a colleague had commented. The text doubles as the id,
    // which is why the address below can end in "/comments/second".
    const write = (text: string) =>
      state.comments.set(text, {
        id: text,
        postID: id,
        authorID: personId('Jonas Weber'),
        text,
        created: new Date().toISOString(),
        published: true,
        likes: [],
      });
    await start(generation);
    const card = page.locator(`${CARD}[data-post-id="${id}"]`);
    // The feed has to be loaded before the changes, so that the card and what the app knows of the
    // post are outdated.
    await card.waitFor();
    write('first');
    Object.assign(state.posts.get(id)?.contents.en_US ?? {}, { title: 'Night bus and tram' });
    await card.locator('h2, h3').click();
    await page.locator('.comment', { hasText: 'first' }).waitFor();
    // The routed pages load a record again after five minutes.
    if (generation !== 'routed') await page.locator(POST).getByText('Night bus and tram').first().waitFor();

    const field = page.locator('.comment-form:not(.comment-replies *) textarea');
    // Stays unsent while the same post is opened at another comment; loading that comment must not
    // empty the field.
    await field.fill('My draft');
    write('second');
    await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${id}/comments/second`);
    await page.locator('.comment', { hasText: 'second' }).waitFor();
    expect(await field.inputValue()).toBe('My draft');
  },
);

test.each(['older', 'current', 'routed'] as const)(
  '%s pages: a deleted post says so, and leads back',
  async generation => {
    await start(generation, desktop, 'mira.okafor');
    const { id } = await findPost();
    // Removed on the server only, so the card of the loaded feed can still be clicked.
    app.demo.backend.state.posts.delete(id ?? '');
    const notice = page.getByText('This post is no longer available.');
    await page.locator(`${CARD}[data-post-id="${id}"]`).locator('h2, h3').click();
    await notice.waitFor();
    expect(await page.locator('a, button', { hasText: /Edit$/ }).count()).toBe(0);
    // A full load starts without the feed in memory, so this checks the notice for somebody who
    // follows a link.
    await page.goto(`${app.demo.url}/content/news/article/${id}`);
    await notice.waitFor();
    await page.getByRole('button', { name: 'Go to the home page' }).click();
    await page.locator(CARD).first().waitFor();
  },
);

test.each(['older', 'current'] as const)(
  '%s pages: a reply stays when the post is deleted',
  async generation => {
    await start(generation);
    const { id = '' } = await findPost();
    await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${id}`);
    await page.locator('.comment .action-reply').first().click();
    const field = page.locator('.comment-replies textarea').first();
    await field.click();
    await page.keyboard.type('A sentence');
    app.demo.backend.state.posts.delete(id);
    // Has to listen before `loadChanges` is called; the text is continued only after the deletion
    // has been reported.
    const reloaded = page.waitForResponse(response => response.status() === 404);
    // As a notification about the post does.
    await page.evaluate(() => {
      const shown = NavigationMgr.isPageShown(['post', 'feed-post-page']);
      (shown as unknown as { loadChanges(): void }).loadChanges();
    });
    await reloaded;
    // One key every 100 milliseconds stretches the eight characters over most of a second, in
    // which the page reacts to the 404.
    await page.keyboard.type(' goes on', { delay: 100 });
    expect(await field.inputValue()).toBe('A sentence goes on');
  },
);

test.each(['older', 'current', 'routed'] as const)(
  '%s pages: a notification leads to an older comment or reply',
  async generation => {
    await start(generation);
    const { comments } = app.demo.backend.state;
    const [{ postID }] = comments.values();
    const thread = [...comments.values()].filter(comment => comment.postID === postID && !comment.parentID);
    // Newest first, so index 8 is the ninth newest comment, which lies further down in the thread.
    const older = thread.sort((a, b) => b.created.localeCompare(a.created))[8];
    // One second apart, starting at the time of the comment itself; `replies[0]` is therefore the
    // oldest of the eight.
    const replies = Array.from({ length: 8 }, (_, second) => ({
      ...older,
      id: newId(),
      parentID: older.id,
      created: new Date(Date.parse(older.created) + second * 1000).toISOString(),
    }));
    for (const reply of replies) comments.set(reply.id, reply);
    for (const { id } of [replies[0], older]) {
      await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${postID}/comments/${id}`);
      await page.locator(`[data-comment-id="${id}"]:focus`).waitFor();
    }
  },
);

test.each(['older', 'routed'] as const)('%s pages follow the width of a narrow column', async generation => {
  await start(generation, { viewport: { width: 768, height: 800 } });
  expect(await page.locator('#content').ariaSnapshot()).not.toMatch(/\{ Important|o To acknowledge|\ue804/);
  // The appended `:is` narrows the card itself: it picks one with a small picture, by the classes
  // of either generation.
  const small = page.locator(`${CARD}:is(.not-first.type-articles:not(.no-image), .small-media)`).first();
  const picture = small.locator('.image-link, .news-feed-post-media-link');
  expect((await picture.boundingBox())?.width).toBe(92);

  await page.locator(CARD).first().locator('h2, h3').click();
  const like = page.locator(POST).getByRole('switch', { name: 'Like' });
  expect(await like.evaluate(node => getComputedStyle(node).flexDirection)).toBe('column');
  await page.locator(POST).locator('a.likes, .likes a').click();
  const people = page.locator('.dialog .user-list-item');
  await people.nth(15).waitFor();
  const shown = await people.count();
  expect(await page.locator('.dialog').evaluate(node => node.scrollHeight - node.clientHeight)).toBe(0);
  await people.last().scrollIntoViewIfNeeded();
  // Counting starts at 0, so `nth(shown)` is the first person beyond those shown before: scrolling
  // has loaded more.
  await people.nth(shown).waitFor();
});

test.each(['older', 'routed'] as const)('%s pages: the corner of a card opens its post', async generation => {
  await start(generation);
  const { id } = await findPost();
  await page.locator(`${CARD}[data-post-id="${id}"]`).click({ position: { x: 8, y: 8 } });
  await page.locator(POST).waitFor();
});

test('older pages: a picture of unknown size is visible on the first card and in its post', async () => {
  await start('older');
  await page.route(/\/dashboard|\/api\/posts\//, async route => {
    const response = await route.fetch();
    // Cuts the sizes out of the JSON: {"src":"a","width":800,"height":600} becomes {"src":"a"}.
    // The comma in the pattern goes with the property, so the text stays valid.
    await route.fulfill({ response, body: (await response.text()).replace(/,"(width|height)":\d+/g, '') });
  });
  await page.reload();
  const card = page.locator(`${CARD}.first`).first();
  const getHeight = (image: Locator) => image.evaluate(node => node.clientHeight);
  await becomes(async () => (await getHeight(card.locator('.post-image'))) > 200, true);
  await card.locator('h3').click();
  await becomes(async () => (await getHeight(page.locator(POST).locator('.post-image'))) > 200, true);
});

test.each(['older', 'current'] as const)(
  '%s pages, phone: one row of large actions per comment',
  async generation => {
    await start(generation, { ...devices.phone, viewport: { width: 320, height: 700 } });
    await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), (await findPost()).id);
    await page.locator('.comment-footer').first().waitFor();
    // Collects class names instead of a count, so a failure tells which links are under 40 pixels.
    // A footer taller than 40 pixels means that its actions wrap into a second row.
    const faults = await page.locator('.comment').evaluateAll(comments =>
      comments.flatMap(comment => {
        const links = [...comment.querySelectorAll<HTMLElement>('a.author, .comment-footer a')];
        const small = links.filter(link => Math.min(link.offsetWidth, link.offsetHeight) < 40);
        const wraps = (comment.querySelector<HTMLElement>('.comment-footer')?.offsetHeight ?? 0) > 40;
        return [...small.map(link => link.className), ...(wraps ? ['wraps'] : [])];
      }),
    );
    expect(faults).toEqual([]);

    await page.locator(POST).getByRole('button', { name: 'Share' }).click();
    await page.locator('.dialog.open h3').waitFor();
    await becomes(() => findAccessibilityViolations(page), []);
  },
);

test.each(['current', 'plain'] as const)(
  '%s archive: a failed first and next page are retried',
  async generation => {
    await start(generation);
    // Set after `start`, so that the failure is kept for the archive and not used up while the
    // feed loads.
    failOnce('/articles', 'GET');
    await page.evaluate(
      id => NavigationMgr.goTo(`/content/news/archive/${id}/articles/0`),
      installationId('company'),
    );
    const reload = page.getByRole('button', { name: 'Reload' });
    await reload.waitFor();
    // Blocks the second page before the first is retried, because it may be requested right after
    // the first is shown.
    await page.route(/offset=10/, route => route.abort());
    await reload.click();
    await page.locator(CARD).first().waitFor();
    expect(await reload.count()).toBe(0);

    const more = page.getByTestId('feed-load-more');
    await more.waitFor();
    await page.unrouteAll();
    await more.dispatchEvent('click');
    // The second page starts at offset 10 and indexes start at 0, so row 10 is its first post.
    await page.locator('.news-feed-list > [data-index="10"]').waitFor();
  },
);

test('routed pages: Back from the comments and from a link between the cards returns to it', async () => {
  await start('routed');
  const { id } = await findPost();
  const older = page.locator('.archive-link').first();
  await older.scrollIntoViewIfNeeded();
  // The first link gets a key that does not open it, the second one Enter. Focus must afterwards
  // return to the second, not to the one focused before.
  for (const [link, key] of [
    [page.locator(CARD).first().locator('.news-feed-post-link').last(), 'Shift'],
    [older, 'Enter'],
  ] as const) {
    await link.evaluate(element => element.focus({ preventScroll: true }));
    await page.keyboard.press(key);
  }
  await page.locator('.page.archive').waitFor();
  await page.goBack();
  await becomes(() => older.evaluate(link => link === document.activeElement), true);

  await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/article/${id}`);
  const comments = page.locator(POST).locator('a[href$="/comments"]');
  await page.locator('.comment').first().waitFor();
  await comments.scrollIntoViewIfNeeded();
  const top = await getTop(comments);
  await comments.click();
  await page.waitForURL('**/comments');
  // The link moves up when the page scrolls to the comments; without this wait, the return could
  // be measured before anything has moved.
  await becomes(() => getTop(comments).then(now => now < top), true);
  await page.goBack();
  await becomes(() => getTop(comments), top);
});

test('routed post: failures keep the state and the text; a comment is changed and deleted', async () => {
  await start('routed');
  const { id, likes, comments } = await findPost();
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}/comments/create`), id);
  const form = page.locator('.post-comment-form');
  await form.locator('textarea:focus').waitFor();

  const type = 'ApiException';
  app.demo.control({ failures: [{ path: '/api/posts/', method: 'GET', status: 403, type, times: 1 }] });
  const refused = page.waitForResponse(response => response.status() === 403);
  // Not awaited, because the refresh is meant to fail and `refused` already tells when.
  await page.evaluate(() => void NavigationMgr.getPage()?.refresh?.());
  await refused;
  // `count` does not wait, so the page gets time to react wrongly before it is checked.
  await page.waitForTimeout(200);
  expect(await page.locator('.news-detail-post').count()).toBe(1);

  // Taking a like back is a DELETE and giving one a POST, so the failure has to match the present
  // state.
  failOnce('/likes', likes?.isLiked ? 'DELETE' : 'POST');
  await page.getByRole('switch', { name: 'Like' }).click();
  await page.locator('.growl').first().waitFor();
  await page.getByRole('switch', { name: 'Like', checked: likes?.isLiked, disabled: false }).waitFor();
  const wasBookmarked = await page.getByRole('switch', { name: 'Bookmark' }).isChecked();
  await page.getByRole('switch', { name: 'Bookmark' }).click();
  await page.getByRole('switch', { name: 'Bookmark', checked: !wasBookmarked }).waitFor();

  failOnce('/comments', 'POST');
  await form.locator('textarea').fill('First try');
  // Waits for the refusal together with the click, so that the second attempt starts after the
  // first has ended.
  await Promise.all([
    page.waitForResponse(response => response.status() === 403),
    form.locator('.save-comment').click(),
  ]);
  // Sends without filling the field again; the comment found next proves that the text was kept.
  await form.locator('.save-comment').click();
  await page.locator('.comment', { hasText: 'First try' }).locator('.comment-actions').click();
  await page.locator('.dialog').getByText('Edit').click();
  await page.locator('.edit-mode textarea:focus').waitFor();
  await send(page.locator('.edit-mode'), 'Second thoughts');
  expect(await getCount(page.locator('.news-detail-post .comments'))).toBe(comments + 1);

  const comment = page.locator('.comment:not(.editing)', { hasText: 'Second thoughts' });
  await comment.locator('.comment-actions').click();
  await page.locator('.dialog').getByText('Delete').click();
  await page.locator('.dialog .ok-button').click();
  await comment.waitFor({ state: 'detached' });
  await becomes(() => page.locator('.dialog').count(), 0);
  expect(await getCount(page.locator('.news-detail-post .comments'))).toBe(comments);
});

test.each(['older', 'current', 'routed'] as const)(
  '%s pages: whoever returns while a comment is being sent cannot send it again',
  async generation => {
    await start(generation);
    const { id } = await findPost();
    const open = async () => {
      await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
      await page.locator('.comment').first().waitFor();
    };
    const form = page.locator('.comment-form:not(.comment-replies *, .comment *)');
    // Uses `sent` before its declaration in the text, but runs only later, when the value exists.
    const count = () =>
      [...app.demo.backend.state.comments.values()].filter(({ text }) => text === sent).length;
    const sent = `On its way on ${generation}`;
    // Three rounds with the same text: refused after a return, accepted after a return, and a
    // reload while the answer is outstanding. After them the server holds 0, 1 and 2 such
    // comments.
    for (const [fails, ends] of [
      [true, false],
      [false, false],
      [false, true],
    ]) {
      await open();
      const { released, release } = createGate();
      // The request waits at the gate until the test has looked at the form, then fails or goes
      // through.
      const answer = (route: Route) =>
        released.then(() => (fails ? route.fulfill({ status: 500, json: {} }) : route.continue()));
      // In the last round `fetch` delivers the comment to the server, but the page gets no answer.
      // `times: 1` keeps the route from catching the request of the next round.
      await page.route(/\/articles\/\w+\/comments$/, ends ? route => void route.fetch() : answer, {
        times: 1,
      });
      await form.locator('textarea').fill(sent);
      await form.locator('.save-comment').click();
      await form.locator('.save-comment:disabled').waitFor();
      if (ends) {
        // Reloading earlier could cut off the request before the comment is stored.
        await becomes(count, 2);
        await page.reload();
        await page.locator('.comment').first().waitFor();
      } else {
        await goBack('desktop');
        await open();
        expect(await form.locator('textarea').inputValue()).toBe(sent);
        // The form shows the text on its way, but cannot send it a second time.
        expect(await form.locator('.save-comment').isDisabled()).toBe(true);
        release();
      }
      await form.locator('.save-comment:enabled').waitFor();
      // Only a failure gives the text back; an accepted comment empties the form, even if the page
      // was reloaded before the answer.
      expect(await form.locator('textarea').inputValue()).toBe(fails ? sent : '');
    }
    await becomes(() => page.locator('.comment', { hasText: sent }).count(), 2);
    expect(count()).toBe(2);
  },
);

test.each(['current', 'routed'] as const)(
  '%s pages: the late response of a refresh does not revert a like',
  async generation => {
    await start(generation);
    const { id, likes } = await findPost();
    // Two gates: `answered` opens once the server has produced its response, and `delay` keeps
    // that response from the page until the like is set.
    const answered = createGate();
    const delay = createGate();
    await page.route(/newsfeed|dashboard|posts\?/, async route => {
      const response = await route.fetch();
      answered.release();
      await delay.released;
      await route.fulfill({ response });
    });
    await page.evaluate(() => void NavigationMgr.getPage()?.refresh?.());
    // The click on the like must come after this, so that the held response still describes the
    // former state.
    await answered.released;
    const like = page.locator(`${CARD}[data-post-id="${id}"]`).getByRole('switch', { name: 'Like' });
    const isLiked = () => like.getAttribute('aria-checked');
    const wanted = String(!likes?.isLiked);
    await like.click();
    await becomes(isLiked, wanted);
    delay.release();
    // `wait` lets the running handlers finish, so the late response has been handed over when this
    // returns.
    await page.unrouteAll({ behavior: 'wait' });
    // The response is rendered in the next frames.
    await page.waitForTimeout(300);
    expect(await isLiked()).toBe(wanted);
  },
);

test('routed post: after a return, the forms keep what is typed, and not what has been sent', async () => {
  await start('routed');
  const { id } = await findPost();
  const open = async () => {
    await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
    await page.locator('.comment').first().waitFor();
  };
  const field = page.locator('.post-comment-form textarea');
  await open();
  await field.fill('Begun before');
  await goBack('desktop');
  await open();
  expect(await field.inputValue()).toBe('Begun before');
  await page.locator('.post-comment-form .save-comment').click();
  const comment = page.locator('.comment', { hasText: 'Begun before' });
  await comment.waitFor();
  expect(await field.inputValue()).toBe('');

  const edited = page.locator('.edit-mode textarea');
  await comment.locator('.comment-actions').click();
  await page.locator('.dialog').getByText('Edit').click();
  // Saves, leaves and returns while the request is held. The returned function lets it go and
  // waits for its response, so the test can look at the form in between.
  const saveSlowly = async (text: string) => {
    await edited.fill(text);
    const respond = await holdBack(page, /\/api\/comments\/\w+$/);
    await page.locator('.edit-mode .save-comment').click();
    await goBack('desktop');
    await open();
    return async () => {
      const response = page.waitForResponse(/\/api\/comments\/\w+$/);
      respond();
      await response;
      await page.unrouteAll();
    };
  };
  const respond = await saveSlowly('Saved slowly');
  expect(await edited.inputValue()).toBe('Saved slowly');
  expect(await page.locator('.edit-mode .save-comment').isDisabled()).toBe(true);
  await respond();
  await page.locator('.comment:not(.editing)', { hasText: 'Saved slowly' }).waitFor();
});

test.each([
  ['older', 'switches comments off'],
  ['current', 'deletes the post'],
  ['routed', 'switches comments off'],
  ['routed', 'deletes the post'],
] as const)('%s post: what is typed stays when somebody %s, with the reason', async (generation, action) => {
  const { posts } = app.demo.backend.state;
  const [id] = await publish(app.demo, [
    { channel: 'company', contents: { title: 'Short-lived', content: '' } },
  ]);
  await start(generation);
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
  const field = page.locator('.comment-form textarea');
  // Without comments, the other generations show a prompt first, and its click leads to the form.
  if (generation === 'routed') await field.click();
  else await page.locator('.comments-bethefirst').click();
  await page.keyboard.type('A sentence');
  if (action === 'deletes the post') posts.delete(id);
  else Object.assign(posts.get(id) ?? {}, { commentingEnabled: false });
  await page.evaluate(() => {
    // Pages without `loadChanges` are brought up to date by `refresh`.
    const shown = NavigationMgr.getPage() as { refresh(): void; loadChanges?(): void };
    if (shown.loadChanges) shown.loadChanges();
    else shown.refresh();
  });
  await page.getByText('Your text has not been sent').waitFor();
  // No click before this: the field must have kept the focus when the notice appeared.
  await page.keyboard.type(' goes on');
  expect(await field.inputValue()).toBe('A sentence goes on');
});

test('routed post: a begun reply can be sent once comments are on again', async () => {
  const [id] = await publish(app.demo, [
    { channel: 'company', contents: { title: 'Reopened', content: '' } },
  ]);
  await start('routed');
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
  const comment = await send(page.locator('.post-comment-form'), 'A question');
  await comment.locator('.action-reply').click();
  const reply = page.locator('.comment-replies .comment-form');
  await reply.locator('textarea').fill('An answer');
  // The refresh with `false` must block the button but keep the reply, and the one with `true`
  // must free it.
  for (const commentingEnabled of [false, true]) {
    Object.assign(app.demo.backend.state.posts.get(id) ?? {}, { commentingEnabled });
    await page.evaluate(() => void NavigationMgr.getPage()?.refresh?.());
    await becomes(() => reply.locator('.save-comment').isEnabled(), commentingEnabled);
  }
  expect(await reply.locator('textarea').inputValue()).toBe('An answer');
});

test('routed post: a new comment is shown if the thread cannot be reloaded, and is deleted with its replies', async () => {
  await start('routed', desktop, 'mira.okafor');
  const { id, comments } = await findPost();
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
  await page.locator('.comment').first().waitFor();
  const count = () => getCount(page.locator('.news-detail-post .comments'));
  // No `times`, so reloading the thread fails until the list is emptied below. The method is GET,
  // so sending itself still works.
  app.demo.control({ failures: [{ path: '/comments', method: 'GET', status: 403 }] });
  const comment = await send(page.locator('.post-comment-form'), 'Sent before the outage');
  app.demo.control({ failures: [] });
  await comment.locator('.action-reply').click();
  await send(comment.locator('+ .comment-replies .comment-form'), 'My reply');
  // This backend does not count replies.
  expect(await count()).toBe(comments + 1);

  // Likes, then takes the like back. The button is found by its pressed state, and the count is
  // absent rather than 0 at the end.
  for (const isLiked of [true, false]) {
    await comment.getByRole('button', { name: 'Like', pressed: !isLiked }).click();
    await comment.getByRole('button', { name: 'Like', pressed: isLiked }).waitFor();
    expect(await comment.locator('.comment-like-count').count()).toBe(Number(isLiked));
  }

  await comment.locator('.comment-actions').click();
  await page.locator('.dialog').getByText('Delete').click();
  await page.locator('.dialog .ok-button').click();
  await comment.waitFor({ state: 'detached' });
  await becomes(count, comments);
});

test('routed feeds: a visit with a badge loads new posts, and an unticked channel leaves every feed', async () => {
  await start('routed');
  const goTo = (path: string) => page.evaluate(target => NavigationMgr.goTo(target), path);
  const home = new URL(page.url()).pathname;
  await goTo('/settings');
  // The feed has to be gone, so that the next visit is a new one and not a page still shown.
  await page.locator(CARD).first().waitFor({ state: 'detached' });
  await publish(app.demo, [
    { channel: 'nord', contents: { title: 'Hot off the press', content: '<p>!</p>' } },
  ]);
  // The badge waited for next appears after the menu is loaded again.
  await page.evaluate(() => we.authMgr.refreshMenu());
  await page.locator('.unread-count').first().waitFor();
  await goTo(home);
  const news = page.locator(CARD, { hasText: 'Hot off the press' });
  await news.waitFor();
  await page.getByText('Recent News').click();
  await news.waitFor();

  await openChannelSettings(page);
  await page.locator('.subscriptionManager').getByRole('button', { name: 'News' }).click();
  await page.getByRole('checkbox', { name: 'Plant Nord' }).click();
  // The open feed must lose the post without a reload, and the other feed must lack it when it is
  // opened below.
  await news.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await page.getByText('Top News').click();
  await news.waitFor({ state: 'detached' });
});

test.each(['older', 'routed'] as const)(
  '%s pages: Back returns to a post far down in the bookmarks, and to a slide',
  async generation => {
    const { state } = app.demo.backend;
    const posts = [...state.posts.values()].filter(post => post.published).slice(0, 40);
    state.bookmarks = posts.map(({ id }) => ({ id, userID: personId('Ada Brandt'), postID: id }));
    await start(generation);
    const openAndReturn = async (card: Locator, link: string) => {
      let top = 0;
      // Wait until the position is stable, because the widgets above are still loading.
      await becomes(async () => {
        // Two equal positions, 400 milliseconds apart, count as stable. `top` starts at 0, so the
        // first round normally fails and a second one is measured.
        const former = top;
        await card.evaluate(node => node.scrollIntoView({ block: 'center' }));
        await page.waitForTimeout(400);
        top = await getTop(card);
        return top === former;
      }, true);
      await card.locator(link).first().click();
      await page.locator(POST).waitFor();
      // Go forward again before the list is complete.
      await goBack('desktop');
      await page.goForward();
      await page.locator(POST).waitFor();
      await goBack('desktop');
      await becomes(() => getTop(card), top);
      await becomes(() => card.evaluate(node => node.contains(document.activeElement)), true);
    };

    await page.evaluate(() => NavigationMgr.goTo('/bookmarks'));
    const entries = page.locator('.bookmarks .item');
    // Scrolling to the last entry loads further ones, until the forty bookmarks are there.
    await becomes(async () => {
      await entries.last().scrollIntoViewIfNeeded();
      return entries.count();
    }, 40);
    await openAndReturn(entries.nth(35), 'a');

    await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId('start')}`);
    // Looked up anew at each use: after "Next article", the same locator stands for the slide that
    // is then last among those not inert.
    const slide = page.locator('.news-slider-slide:not([inert]) .slide-post').last();
    await openAndReturn(slide, 'h2 a, h3 a');
    await page.getByRole('button', { name: 'Next article' }).last().click();
    await openAndReturn(slide, 'h2 a, h3 a');
  },
);

test('an acknowledgement in the post shows on its card', async () => {
  await start('current');
  // Keeps the id, because a card may stop matching `:has(.type-acknowledge)` once the post is
  // acknowledged.
  const id = await page.locator(`${CARD}:has(.type-acknowledge)`).first().getAttribute('data-post-id');
  const card = page.locator(`${CARD}[data-post-id="${id}"]`);
  await card.locator('h2 a').click();
  await page.getByRole('button', { name: 'Acknowledge as read' }).click();
  await page.getByText('Acknowledged as read!').waitFor();
  await page.goBack();
  await card.getByText('Acknowledged').waitFor();
});

test.each(['current', 'routed'] as const)(
  '%s pages: a collection and its posts link to each other',
  async generation => {
    await start(generation);
    // A collection is recognised by its list of children, whose first two ids are followed by the
    // links below.
    const collection = [...app.demo.backend.state.posts.values()].find(
      post => post.source?.collection?.childrenIDs,
    );
    const [first, second] = collection?.source?.collection?.childrenIDs ?? [];
    // Without the routed pages, "/collection" opens the older post page.
    const kind = generation === 'routed' ? 'collection' : 'article';
    await page.evaluate(path => NavigationMgr.goTo(path), `/content/news/${kind}/${collection?.id}`);
    const cards = page.locator('.post-collection > .news-feed-post');
    await becomes(() => cards.count(), 3);
    expect(await findAccessibilityViolations(page)).toEqual([]);
    await cards.first().locator('h2 a').click();
    await page.locator(`.news-detail-post[data-post-id="${first}"] .next-post a`).click();
    await page.locator(`.news-detail-post[data-post-id="${second}"] .collection-link`).click();
    await becomes(() => cards.count(), 3);
  },
);

test('older pages: the collection of a post that was opened by a link shows its posts', async () => {
  await start('older', desktop, 'jonas.weber');
  const child = [...app.demo.backend.state.posts.values()].find(post => post.source?.collection?.parentID);
  // A full load drops what the feed had in memory, so the collection has to be found from its
  // child.
  await page.goto(new URL(`/content/news/article/${child?.id}`, app.demo.url).href);
  await page.locator(`${POST} .post-collection-title`).click();
  await becomes(() => page.locator('.post-collection.feed .feed-post').count(), 3);
  expect(await page.locator('.header-button-admin-link:visible').count()).toBe(0);
});

test.each(['current', 'routed'] as const)(
  '%s pages: late comments take the focus, but not from somebody who types elsewhere',
  async generation => {
    await start(generation);
    const { id } = await findPost();
    const card = page.locator(`${CARD}[data-post-id="${id}"]`);
    const text = 'crane summer party';
    // The first leads to the form, the second to the comments.
    for (const link of ['.action-comment', '.comments']) {
      // Holds the comments back, so that somebody can begin to type before they arrive.
      const release = await holdBack(page, /\/comments\?/);
      await card.locator(link).click();
      const field = page.getByRole('banner').getByRole('searchbox');
      await page.locator(`${POST} h2`).first().waitFor();
      await field.click();
      // Not awaited yet: 18 characters at 100 milliseconds take about 1.8 seconds, and the
      // comments are released in that time.
      const typing = page.keyboard.type(text, { delay: 100 });
      release();
      await typing;
      expect(await field.inputValue()).toBe(text);
      await page.goto(app.demo.url);
    }

    // Now nobody types, so the late comments are expected to take the focus.
    const release = await holdBack(page, /\/comments\?/);
    await card.locator('.comments').click();
    // Like the second press of a double click.
    await page.locator(`${POST} h2`).first().click();
    release();
    await page.locator(`${POST} .comments-section:focus`).waitFor();
  },
);

test('routed post: the comment button leads the keyboard to the form', async () => {
  await start('routed');
  const { id } = await findPost();
  await page.locator(`${CARD}[data-post-id="${id}"] h2 a`).press('Enter');
  await page.locator('.comment').first().waitFor();
  for (const _press of ['first', 'again']) {
    // `press` focuses the button first, so the second pass starts outside the form again.
    await page.locator('.news-detail-post .action-comment').press('Enter');
    await page.locator('.post-comment-form textarea:focus').waitFor({ timeout: 10_000 });
  }
});

test('routed post: a hidden comment does not count', async () => {
  await start('routed', desktop, 'mira.okafor');
  const { id, comments } = await findPost();
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
  // Hides the last top-level comment and shows it again: with 5 comments the count goes to 4 and
  // back to 5.
  for (const count of [comments - 1, comments]) {
    await page.locator('.comment:not(.comment-replies *) > .comment-actions').last().click();
    await page.locator('.dialog .item', { hasText: /Hide|Show|Unhide/ }).click();
    // The dialog has to be gone, or the next pass could press into the closing one.
    await becomes(() => page.locator('.dialog').count(), 0);
    await becomes(() => getCount(page.locator('.news-detail-post .comments')), count);
  }
});

test('routed post: a picture is uploaded, replaced, and sent with the comment', async () => {
  await start('routed');
  const { id } = await findPost();
  await page.evaluate(id => NavigationMgr.goTo(`/content/news/article/${id}`), id);
  const form = page.locator('.post-comment-form');
  // Returns the second last part of the preview address: "/files/abc/preview" gives "abc". The
  // test uses it to tell the two uploads apart.
  const pick = async (size: string) => {
    const picking = page.waitForEvent('filechooser');
    await form.getByRole('button', { name: 'Add image' }).click();
    await (await picking).setFiles(`public/img/shared/favicon-${size}.png`);
    return (await form.locator('.comment-image img').getAttribute('data-preview-src'))?.split('/').at(-2);
  };
  await form.locator('textarea').click();
  const first = await pick('32x32');
  await form.getByRole('button', { name: 'Remove image' }).click();
  const second = await pick('192x192');
  expect(second).not.toBe(first);
  const comment = await send(form, 'With a picture');
  expect(await comment.locator('.comment-image-container img').getAttribute('src')).toContain(second);
  await becomes(() => form.locator('.comment-image').count(), 0);
});
