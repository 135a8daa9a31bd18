/** Reading the news: long lists, the archive of a channel, new posts of colleagues, and attempts to run scripts. */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { installationId } from '../demo/data/installations';
import { findAccessibilityViolations } from './support/accessibility';
import { phone, type TestApp } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes, settles } from './support/becomes';
import { openPostInEditor, richText } from './support/editor';
import { backButton, headerTitle } from './support/header';
import { publish } from './support/publish';
import { signIn } from './support/signIn';

/**
 * Drives the demo app in a browser and checks what readers see in lists of news: paging, the place
 * kept in a long list, reloads after a return, and how markup in posts is shown. The tests open a
 * page through the shared `app`, sign in, and then act by wheel, touch or keyboard or call the
 * app's globals through `page.evaluate`. Meanwhile they change the demo with `publish` or
 * `app.demo.control`. Order matters throughout: flags are set before a page opens, and listeners
 * are attached before the step that triggers them.
 */
const app = appForFile({ isolate: true });

/**
 * Returns only when the first card is there, so callers can query cards at once. Tests that must
 * attach a listener before the first cards load open the page themselves.
 */
async function openNews(options: Parameters<TestApp['open']>[1] = {}) {
  const page = await app.open('/', options);
  await signIn(page);
  await page.locator('.feed-post').first().waitFor();
  return page;
}

/**
 * The IDs come in document order and repeated ones are kept, so a post that is shown twice can be
 * noticed.
 */
const idsIn = (page: Page, list: string) =>
  page
    .locator(`${list} .feed-post`)
    .evaluateAll(cards => cards.map(card => (card as HTMLElement).dataset.postId));
const titles = (page: Page) => page.locator('.feed-post h3').allInnerTexts();

test('the list of recent news loads all posts, each once', async () => {
  const page = await openNews();
  await page.getByText('Recent News').click();
  const list = '.feed-type-posts';
  // The class `more` is taken as the sign that further pages exist. Without this wait, the poll
  // below could find 0 such lists before the list is rendered and end at once.
  await page.locator(`${list}.more`).waitFor();
  // One post is requested because only `total` is used, which counts the whole list and not the
  // returned page.
  const total = await page.evaluate(async () => {
    const { menuItemID = '' } = NavigationMgr.page ?? {};
    return (await we.api.getMenuItemNewsfeed(menuItemID, 'posts', { limit: 1 })).total;
  });
  await expect
    .poll(
      async () => {
        // Each poll scrolls first and counts afterwards, so scrolling goes on until the list has
        // lost the class `more`.
        await page.mouse.wheel(0, 20_000);
        return page.locator(`${list}.more`).count();
      },
      { interval: 50, timeout: 25_000 },
    )
    .toBe(0);
  const ids = await idsIn(page, list);
  // The first number reveals missing posts, the second repeated ones. With a total of 40, a list
  // that lacks one post and shows another twice gives 40 and 39.
  expect([ids.length, new Set(ids).size]).toEqual([total, total]);

  // The selected list is remembered, but its loaded pages are not.
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  // The old cards must be gone before going back, or the next check could read them instead of the
  // restored list.
  await becomes(() => page.locator('.feed-post').count(), 0);
  await page.goBack();
  await becomes(() => idsIn(page, list).then(shown => shown.slice(0, 3)), ids.slice(0, 3));
  // Fewer cards than `total` show that the list started again with its first pages.
  expect((await idsIn(page, list)).length).toBeLessThan(total);
});

test('each picture is downloaded once, also from another origin', async () => {
  const page = await app.open('/');
  const pictures: string[] = [];
  // Attached before signing in, because the first cards request their pictures right after it.
  page.on('request', request => {
    if (request.url().startsWith(app.demo.mediaURL)) pictures.push(request.url());
  });
  await signIn(page);
  await page.locator('.feed-post img:not([data-original-src])').first().waitFor();
  // The wait for an image comes first. Otherwise the number could settle at 0 before any card
  // exists, and two empty arrays would be equal.
  await settles(() => pictures.length);
  // A set keeps the first occurrence of each URL in order, so the arrays differ as soon as one is
  // repeated: a, b, a becomes a, b.
  expect(pictures).toEqual([...new Set(pictures)]);
});

test('a channel leads to its older posts, on a desktop and on a phone', async () => {
  for (const options of [{}, phone]) {
    const page = await openNews(options);
    // These IDs are used twice: the archive must contain none of them, and the list of the whole
    // channel must begin with them.
    const shown = await idsIn(page, '.feed-channel:first-of-type');
    await page.getByText('Older articles').first().click();
    const list = '.page.archive';
    await becomes(() => idsIn(page, list).then(ids => ids.length >= 10), true);
    const ids = await idsIn(page, list);
    expect(ids.filter(id => shown.includes(id))).toEqual([]);
    const header = page.locator(headerTitle).filter({ hasText: 'Older articles: Company news' });
    await header.first().waitFor();

    // The headline is a link to all posts of the channel.
    if (options === phone) await page.locator(`.page.archive ${backButton}`).click();
    else await page.goBack();
    // Only visible cards count, so the archive may stay in the document while it is hidden.
    await becomes(() => page.locator(`${list} .feed-post:visible`).count(), 0);
    await page.locator('.channel-headline a').first().click();
    // The comparison with three IDs also requires that the start page shows exactly three cards of
    // this channel.
    await becomes(() => idsIn(page, list).then(all => all.slice(0, 3)), shown);
    await page.context().close();
  }
});

test.each([
  ['older', '-quellish_news_feed', '.feed-post'],
  ['newer', '+quellish_news_feed', '.news-feed-post'],
])('returning to the tab keeps the place in a long list of %s cards', async (_, flags, card) => {
  app.demo.control({ flags });
  const page = await app.open('/');
  await signIn(page);
  await page.getByText('Recent News').click();
  await page.locator(`.page.feed ${card}`).first().waitFor();
  // From the top, at least seven turns of the wheel by 1500 pixels are needed, as six reach 9000,
  // which is not yet greater.
  const isFar = () => page.evaluate(() => window.scrollY > 9000);
  await expect
    .poll(() => page.mouse.wheel(0, 1500).then(isFar), { interval: 100, timeout: 20_000 })
    .toBe(true);
  // The place is the first card that ends more than 200 pixels below the top of the window,
  // together with its rounded offset. A scroll position would not do, because a new post above
  // changes it although the reader still sees the same card.
  const findPlace = () =>
    page.locator(`.page.feed ${card}`).evaluateAll((cards: HTMLElement[]) => {
      const visible = cards.find(element => element.getBoundingClientRect().bottom > 200);
      return [visible?.dataset.postId, Math.round(visible?.getBoundingClientRect().top ?? 0)];
    });
  // Until the pictures of the last page have their size.
  const place = await settles(findPlace);

  await publish(app.demo, [{ channel: 'company', contents: { title: 'Meanwhile' } }]);
  // The wait begins before the event is dispatched, so that a quick response is not missed. It is
  // awaited only afterwards, since nothing would trigger the request yet.
  const reload = page.waitForResponse(/posts\?.*offset=0/);
  // Makes the app react as if the reader had returned to the tab, without really switching tabs.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await reload;
  expect(await settles(findPlace)).toEqual(place);
});

test('Back to the newer feed or archive shows what was published meanwhile, in the same place', async () => {
  app.demo.control({ flags: '+quellish_news_feed' });
  const page = await app.open('/');
  await signIn(page);
  const archive = `/content/news/archive/${installationId('company')}/posts/0`;
  for (const [path, title] of [
    ['', 'First of today'],
    [archive, 'Second of today'],
  ]) {
    // The empty path stands for the start page, which is already open.
    if (path) await page.evaluate(address => NavigationMgr.goTo(address), path);
    const list = page.locator(path ? '.page.archive' : '.page.feed');
    const id = await list.locator('.news-feed-post').first().getAttribute('data-post-id');
    // Found by its ID and not as the first card, because the new post takes the first place after
    // the return.
    const card = list.locator(`.news-feed-post[data-post-id="${id}"]`);
    const findTop = () => card.evaluate(element => Math.round(element.getBoundingClientRect().top));
    const top = await settles(findTop);
    await card.locator('.news-feed-post-link').first().click();
    await page.locator('.feed-post-page').waitFor();
    await publish(app.demo, [{ channel: 'company', contents: { title } }]);
    // While cards move, presses are ignored.
    const isShielded = page.evaluate(
      () =>
        new Promise(resolve =>
          new MutationObserver(() => document.querySelector('.has-moved-rows') && resolve(true)).observe(
            document.body,
            { attributeFilter: ['class'], subtree: true },
          ),
        ),
    );
    // The observer above is started but not awaited before this step, since only the return makes
    // the class appear. It lives in the document, so it also relies on Back not loading the page
    // anew.
    await page.goBack();
    await list.getByText(title).waitFor();
    expect(await settles(findTop)).toBe(top);
    // The promise never resolves to false. If the class does not appear, the test ends with a
    // timeout here and not with a failed comparison.
    expect(await isShielded).toBe(true);
  }

  // Also if no post was opened.
  const cards = page.locator('.page.archive .news-feed-post');
  await becomes(async () => {
    await page.mouse.wheel(0, 1000);
    return page.evaluate(() => scrollY > 2000);
  }, true);
  // Picks the first card that starts more than 100 pixels below the top and returns its ID and
  // offset. Both must be the same after the return, although a new post has been added above.
  const findCard = () =>
    cards.evaluateAll(all =>
      all
        .map(card => [card.getAttribute('data-post-id'), Math.round(card.getBoundingClientRect().top)])
        .find(([, top]) => Number(top) > 100),
    );
  const card = await settles(findCard);
  await page.getByRole('link', { name: /^Chat/ }).first().click();
  await page.locator('.chat-conversation, .conversation').first().waitFor();
  await publish(app.demo, [{ channel: 'company', contents: { title: 'Third of today' } }]);
  const reload = page.waitForResponse(/\/articles\?/);
  await page.goBack();
  // Without this wait, the place could be compared before the new post arrives, when nothing has
  // had a reason to move.
  await reload;
  expect(await settles(findCard)).toEqual(card);
});

test('Back over another list finds the place in a long feed, which then loads page by page', async () => {
  app.demo.control({ flags: '+quellish_news_feed' });
  const page = await app.open('/');
  // Runs after the test whether it passes or fails. The promise of `close` is returned so that the
  // runner waits for it.
  onTestFinished(() => {
    app.demo.control({ flags: '-quellish_news_feed' });
    return page.close();
  });
  await signIn(page);
  await page.getByText('Recent News').click();
  // The channels belong to the list shown before. Once they are gone, the wheel moves the list of
  // recent news.
  await page.locator('.news-feed-channel').first().waitFor({ state: 'detached' });
  await becomes(async () => {
    await page.mouse.wheel(0, 1200);
    return page.evaluate(() => scrollY > 7000);
  }, true);
  // Nothing is published in this test, so the scroll position itself can be compared, and no card
  // has to be followed.
  const getScroll = () => page.evaluate(() => scrollY);
  const place = await settles(getScroll);
  const archive = `/content/news/archive/${installationId('company')}/posts/0`;
  await page.evaluate(address => NavigationMgr.goTo(address), archive);
  await page.locator('.page.archive .news-feed-post').first().waitFor();
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  // The archive must have left the document, so that the wait after Back finds a newly built one
  // and not the old cards.
  await page.locator('.page.archive').waitFor({ state: 'detached' });
  // The history is now feed, archive, about. This step leads to the archive, and the next Back to
  // the feed, which has to find its place although another list was shown in between.
  await page.goBack();
  await page.locator('.page.archive .news-feed-post').first().waitFor();
  await page.goBack();
  await page.locator('.page.feed .news-feed-post').first().waitFor();
  expect(await settles(getScroll)).toBe(place);
});

test('Back keeps the place in a long feed that has become shorter meanwhile', async () => {
  const page = await openNews();
  await page.getByText('Recent News').click();
  await page.locator('.feed-type-posts .feed-post').first().waitFor();
  const first = (await idsIn(page, '.page.feed'))[0] ?? '';
  await becomes(async () => {
    await page.mouse.wheel(0, 500);
    return page.evaluate(() => scrollY > 2000);
  }, true);
  const findCard = () =>
    page.locator('.page.feed .feed-post').evaluateAll(cards => {
      const card = cards.find(element => element.getBoundingClientRect().top > 100);
      // Offsets are compared in steps of ten pixels, which tolerates small differences: 138 and
      // 143 both give 14.
      return [card?.getAttribute('data-post-id'), Math.round((card?.getBoundingClientRect().top ?? 0) / 10)];
    });
  const card = await settles(findCard);
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  await page.locator('.page.feed').waitFor({ state: 'detached' });
  // Deleted in the backend's state while the feed is not in the document. The post stood above the
  // card that is followed, so its loss would move that card up by the height of the deleted one if
  // the place were not corrected.
  app.demo.backend.state.posts.delete(first);
  await page.goBack();
  await page.locator(`[data-post-id="${first}"]`).waitFor({ state: 'detached' });
  expect(await settles(findCard)).toEqual(card);
});

test('a smooth scroll in the routed feed goes on when the next page arrives', async () => {
  app.demo.control({ flags: '+quellish_client_pages_rework' });
  const page = await app.open('/');
  await signIn(page);
  await page.getByText('Recent News').click();
  const cards = page.locator('.news-feed-post');
  await becomes(() => cards.count().then(count => count >= 15), true);
  // The target below is derived from the height, so the height must no longer change.
  await settles(() => page.evaluate(() => document.body.scrollHeight));
  const count = await cards.count();
  const end = await page.evaluate(() => {
    // The target is 50 pixels above the end of the present list. With a height of 5000 and a
    // window of 800 it is 4150, and it stays that number when the next page makes the list longer.
    const top = document.body.scrollHeight - innerHeight - 50;
    scrollTo({ top, behavior: 'smooth' });
    return top;
  });
  await becomes(() => cards.count().then(now => now > count), true);
  // Equality shows that the arrival of the new cards neither stopped the scroll early nor carried
  // it further.
  expect(await settles(() => page.evaluate(() => Math.round(scrollY)))).toBe(end);
});

test('whoever returns before the connection does sees the new posts once it is back', async () => {
  const page = await openNews();
  // It is set at the end of the start.
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  const requests: string[] = [];
  page.on('request', request => requests.push(new URL(request.url()).pathname));
  await page.context().setOffline(true);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The message shows that the attempt to reload without a connection has failed, so what follows
  // depends on the connection coming back.
  await page.locator('.growl').waitFor();
  await publish(app.demo, [{ channel: 'company', contents: { title: 'Overnight' } }]);
  // Empties the array that the listener fills, so that only requests made after the reconnection
  // are counted.
  requests.length = 0;
  await page.context().setOffline(false);
  await page.getByText('Overnight').first().waitFor();
  // It is not repeated again.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  // A fixed pause, because there is no event to wait for when a request is expected not to happen.
  await page.waitForTimeout(300);
  expect(requests.filter(path => path === '/auth/discover')).toHaveLength(1);
});

test('on a phone, a card can be tapped right after the return if it stays in its place', async () => {
  const page = await openNews(phone);
  await page.locator('html.with-notification-bell').waitFor({ state: 'attached' });
  // On a phone the content of the page scrolls, not the window, so the wheel and `scrollY` of the
  // desktop tests do not apply.
  await page.locator('.page.feed .page-content').evaluate(content => content.scrollBy(0, 900));
  const cards = page.locator('.page.feed .feed-post');
  const findTop = () =>
    cards.evaluateAll(all => all.map(card => card.getBoundingClientRect().top).find(top => top > 150));
  const top = await settles(findTop);
  // Holds the answer back for three seconds, so that the tap falls into the time of the reload.
  app.demo.control({ delays: { '/dashboard': 3000 } });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.locator('.ptr--state-loading').waitFor();
  // Taps 20 pixels below the edge that was measured before the reload, so it hits the card only if
  // that has stayed in its place.
  await page.touchscreen.tap(200, (top ?? 0) + 20);
  await becomes(() => page.evaluate(() => NavigationMgr.getPage()?.id), 'post');
});

test('new posts are counted, loaded by pulling the list, and then marked as read', async () => {
  const ada = await openNews(phone);
  // Without unread posts there is no marker, so the result is `undefined` and not 0.
  const count = () =>
    ada.evaluate(
      async () => (await we.api.getMenuItem(NavigationMgr.page?.menuItemID ?? '')).unreadMarker?.number,
    );
  await becomes(count, undefined);
  await publish(app.demo, [
    { channel: 'company', contents: { title: 'The lake is frozen', teaser: 'Bring your skates.' } },
  ]);
  await becomes(count, 1);
  // The app also does this when it returns to the foreground.
  await ada.evaluate(async () => void (await we.authMgr.refreshMenu()));

  // Playwright's touchscreen only offers a tap. A pull needs single touch events, which the
  // DevTools protocol of Chromium accepts.
  const session = await ada.context().newCDPSession(ada);
  // The end of a touch must be sent without points, so `y` is left out for it.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 200, y }] });
  await ada.locator('.ptr').waitFor({ state: 'attached' });
  await touch('touchStart', 200);
  // Eleven moves from 220 to 420 pull the list down by 220 pixels from the start at 200.
  for (let y = 220; y <= 420; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
  await becomes(() => titles(ada).then(all => all[0]), 'The lake is frozen');
  await becomes(() => ada.locator('.ptr--state-loading').count(), 0);
  await becomes(count, undefined);

  // The card is updated when the post changes in the cache.
  const id = (await idsIn(ada, '.page.feed'))[0] ?? '';
  // The likes are written to the cache by hand and then announced, so the card has to follow the
  // event. The post is copied, which leaves the cached object itself unchanged.
  await ada.evaluate(async postID => {
    const likes = await we.api.likePost(postID);
    const post = we.cacheMgr.getPost(postID);
    if (post) we.cacheMgr.savePost({ ...post, likes });
    we.cacheMgr.dispatchPostsChanged(postID);
  }, id);
  await becomes(() => ada.locator('.feed-post .likes').first().getAttribute('aria-label'), 'You like this');
});

test.each([
  ['desktop', {}],
  ['phone', phone],
])('the news on a %s is accessible, and a post opens with the keyboard', async (_name, options) => {
  const page = await openNews(options);
  expect(await findAccessibilityViolations(page)).toEqual([]);
  await page.getByText('Recent News').click();
  await page.locator('.feed-type-posts .feed-post').first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  // Depending on the card, the link is either inside it or the card itself.
  await page.locator('.headline-link, a.feed-post').first().focus();
  await page.keyboard.press('Enter');
  await becomes(() => page.evaluate(() => NavigationMgr.getPage()?.id), 'post');
});

test('no post runs a script', async () => {
  const channels = ['company', 'moments', 'shift'];
  const run = 'globalThis.wasRun = true';
  // Each text places the same assignment elsewhere: in event attributes, in a script element,
  // after a closed attribute, in escaped markup, in an address, and in links. If one of them ran,
  // it would leave a global variable.
  const attacks = [
    `<img src=x onerror="${run}">`,
    `<svg onload="${run}"></svg><script>${run}</script>`,
    `"><img src=x onerror="${run}">`,
    `&lt;img src=x onerror="${run}"&gt;`,
    `http://x.example/"onmouseover="${run}"autofocus onfocus="${run}`,
    `<a href="javascript:${run}" class="post-link">click</a>`,
    `<div class="media-box"><a class="attachment pdf" href="javascript:${run}"><span class="title"><img src=x onerror="${run}"></span></a></div>`,
  ];
  const names = ['title', 'feedTitle', 'teaser', 'kicker', 'imageCaption', 'content'];
  // Each text fills all six fields of a post. Seven texts in three channels make 21 posts.
  const contents = attacks.map(text => Object.fromEntries(names.map(name => [name, text])));
  await publish(
    app.demo,
    channels.flatMap(channel => contents.map(texts => ({ channel, contents: texts }))),
  );

  // Only the existence of the variable counts. It outlasts navigation within the app, so a later
  // check also covers the channels visited before.
  const wasRun = (page: Page) => page.evaluate(() => 'wasRun' in globalThis);
  for (const options of [{}, phone]) {
    const page = await openNews(options);
    for (const channel of channels) {
      const id = installationId(channel);
      await page.evaluate(address => NavigationMgr.goTo(address), `/content/news/archive/${id}/posts/0`);
      // The ID in the class makes sure that this is the archive of the current channel and not the
      // previous one, which may still be there.
      await page.locator(`.page.archive.archive-${id} .feed-post`).first().waitFor();
      const links = page.locator('.page.archive a[href^="javascript"]');
      expect([await links.count(), await wasRun(page)]).toEqual([0, false]);
    }
    await page.context().close();
  }
});

test('an update shows nothing that its editor does not offer, in each generation and in the editor', async () => {
  const widget = (name: string) => `data-widget-src="internal://trovane.content.widgets.${name}"`;
  // The letters tell in the expected texts which part has been kept. Three parts name the same
  // host, so a request to it shows that one of them was loaded.
  const content =
    '<p>Tide table</p>' +
    `<div ${widget('ExternalScript')} data-widget-conf-script-src="https://tides.example/a.js"><p>A</p></div>` +
    `<div ${widget('StaticContent')}><p style="background: url('https://tides.example/?{{user.id}}')">{{user.id}}</p></div>` +
    '<embedded-block url="https://tides.example/"><p>C</p></embedded-block><p id="menu"><button>D</button></p>';
  const [id] = await publish(app.demo, [{ channel: 'shift', contents: { content } }], 'user');
  const channel = `/content/news/archive/${installationId('shift')}/updates/0`;
  for (const flags of [
    '+preview_external_script_widget',
    '+quellish_news_feed',
    '+quellish_client_pages_rework',
  ]) {
    app.demo.control({ flags });
    const page = await app.open('/');
    await signIn(page, 'mira.okafor');
    const requests: string[] = [];
    page.on('request', request => request.url().includes('tides.example') && requests.push(request.url()));
    for (const path of [channel, `/content/news/update/${id}`]) {
      await page.evaluate(address => NavigationMgr.goTo(address), path);
      const text = page.locator('.content, .rich-text').filter({ hasText: 'Tide table' }).last();
      // The placeholder must appear literally, not replaced by the ID of the reader.
      await becomes(() => text.innerText().then(shown => /\{\{user.id\}\}\s*C\s*D/.test(shown)), true);
      // Searches only inside the text element, so the classes of the element itself do not count.
      expect(await text.locator('embedded-block, [class*=widget], [id], button:has-text("D")').count()).toBe(
        0,
      );
    }
    // Only the first of the three flags contains this word, so the editor is opened once.
    if (flags.includes('script')) {
      await openPostInEditor(page, id, 'update');
      await becomes(() => richText(page).innerText(), 'Tide table\n\nA\n\n{{user.id}}\n\nC\n\nD');
    }
    // Checked last, so that it covers the list, the single update and, in the first round, the
    // editor.
    expect(requests).toEqual([]);
    await page.context().close();
  }
});
