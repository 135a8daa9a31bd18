/** News widgets on content pages: the stage, the feed, and the widget for creating posts. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { section } from '../demo/data/widgetPages/layoutMarkup';
import { widget } from '../demo/data/widgetPages/markup';
import { installationId, menuId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { textInput, waitForForm } from './support/editor';
import { signIn } from './support/signIn';

/**
 * Drives the news widgets in a browser against one demo app that the tests below share. openPage
 * sets the feature flags, signs in and navigates inside the app to a content page. The tests then
 * work through locators and poll until the page reaches the expected state. Two of them first
 * rewrite a demo page in the backend's state, which has to happen before that page is opened, and
 * put the old content back at the end.
 */
const app = appForFile();

/**
 * Reads again every 50 ms until the matcher passes, and fails after 15 seconds. The result is an
 * assertion that has to be awaited, otherwise the test would run on without it.
 */
const poll = <T>(read: () => Promise<T>) => expect.poll(read, { interval: 50, timeout: 15_000 });

/**
 * The flags are set before the app is opened, so the page starts with them. The move to the
 * content page goes through the app's own navigation and waits for the sidebar first, because
 * signing in may return before the shell is ready.
 */
async function openPage(slug: string, device: BrowserContextOptions, flags: string) {
  app.demo.control({ flags: `+accessibility,${flags}` });
  const page = await app.open('/', device);
  await signIn(page);
  await page.waitForFunction(() => NavigationMgr.hasSidebar);
  await page.evaluate(path => NavigationMgr.goTo(path), `/content/page/${menuId(slug)}`);
  return page;
}

const companyNews = { design: 2, 'channel-id': installationId('company') };

/** Replaces the content of the page "shift-board". Returns a function that restores it. */
function writePage(...parts: string[]) {
  // State is edited in place, so the next load of the page sees the new content. A missing page
  // throws here instead of letting a test run against the wrong content.
  const contents = app.demo.backend.state.installations.get(installationId('shift-board'))?.contents?.en_US;
  if (!contents) throw new Error('The demo page is missing.');
  // The old content stays in the closure, so each restore function brings back what was there when
  // its own writePage call ran.
  const { content } = contents;
  contents.content = parts.join('');
  return () => {
    contents.content = content;
  };
}

/**
 * Scrolls both the content element around the first feed and the window, since which of them
 * scrolls depends on the layout. The browser clamps the huge offset to the real end.
 */
const scrollToEnd = (page: Page) =>
  page.evaluate(() => {
    document.querySelector('.news-feed-widget')?.closest('.page-content')?.scrollTo(0, 1e6);
    window.scrollTo(0, 1e6);
  });

test('the slider moves by arrow and drag, takes a like, and opens a post by its picture', async () => {
  const page = await openPage('start', desktop, '+quellish_news_slider');
  const slider = page.locator('news-slider-block').first();
  const position = () => slider.locator('.carousel-position').textContent();
  // The slides that are not current are inert. The locator is resolved anew at each use, so it
  // follows the slider from one slide to the next.
  const slide = slider.locator('.news-slider-slide:not([inert])');
  // Going back from the first article wraps round to the last, and the drag below wraps from the
  // last to the first.
  await slider.getByRole('button', { name: 'Previous article' }).click();
  await poll(position).toBe('5 of 5');
  // More than half of the width, because shorter drags must be quick to have an effect.
  await slide.hover({ position: { x: 650, y: 60 } });
  await page.mouse.down();
  // Moving in five steps produces several move events, as a real drag does, instead of one jump.
  await page.mouse.move(300, 600, { steps: 5 });
  await page.mouse.up();
  await poll(position).toBe('1 of 5');

  const like = slide.locator('.action-like');
  // The state is read first and compared with its change, so it does not matter whether the
  // article was liked before.
  const wasLiked = await like.getAttribute('aria-checked');
  await like.click();
  await poll(() => like.getAttribute('aria-checked')).not.toBe(wasLiked);
  expect(await findAccessibilityViolations(page)).toEqual([]);

  // The id has to be read before the click, because the slide is left behind when the post opens.
  const id = await slide.locator('article').getAttribute('data-post-id');
  await slide.locator('img').click();
  await page.waitForURL(`**/content/news/article/${id}`);
  // This is the root class of the PhotoSwipe viewer, so the click must have opened the post
  // without opening the viewer.
  expect(await page.locator('.pswp').count()).toBe(0);
  await page.close();
});

// Each row pairs a device and flags with the card class they should produce. The index in the
// title tells the two "older" rows apart.
test.each([
  ['older', phone, '-quellish_news_feed,-quellish_news_slider', '.feed-post'],
  ['older', desktop, '-quellish_news_feed,+quellish_news_slider', '.feed-post'],
  ['newer', phone, '+quellish_news_feed,+quellish_news_slider', '.news-feed-post'],
])('an endless feed of %s cards loads more as the reader scrolls (%#)', async (_, device, flags, card) => {
  const page = await openPage('newsroom', device, flags);
  // The page has two feeds: the first shows a fixed number of posts, the second goes on loading.
  const [limited, endless] = [0, 1].map(index => page.locator('.news-feed-widget').nth(index).locator(card));
  await limited.first().waitFor();
  await endless.first().waitFor();
  expect(await findAccessibilityViolations(page)).toEqual([]);
  const before = await endless.count();
  // A low first count shows that the feed did not load everything at once, which would make the
  // scroll check below meaningless.
  expect(before).toBeLessThan(25);
  // Each attempt scrolls again, because newly loaded posts push the end of the page further down.
  await poll(() => scrollToEnd(page).then(() => endless.count())).toBeGreaterThan(before);
  expect(await limited.count()).toBe(3);

  await page.getByRole('link', { name: 'All company news' }).click();
  // The content page may still be in the document behind the new one, so its cards are excluded by
  // class and by visibility.
  await page.locator(`.page:not(.staticPage) ${card}:visible`).first().waitFor();
  await page.close();
});

test('the picture of an older card opens its post, not the photo viewer', async () => {
  const page = await openPage('newsroom', desktop, '-quellish_news_feed');
  await page.locator('.news-feed-widget .post-image img').first().click();
  await page.locator('.feed-type-postView .feed-post').waitFor();
  await poll(async () => page.url()).toMatch(/\/article\/\w+$/);
  await page.close();
});

test('the field opens the editor for its channel', async () => {
  const page = await openPage('newsroom', desktop, '-quellish_news_feed');
  await page.getByRole('button', { name: 'Share a moment' }).click();
  await waitForForm(page);
  await textInput(page, 'title').waitFor();
  await page.close();
});

test('on a phone the button floats above the page and opens the editor', async () => {
  const page = await openPage('shift-board', phone, '-quellish_news_feed');
  const button = page.locator('.ui-commons__create-post-widget.fab');
  await page.locator('.news-feed-widget .feed-post').first().waitFor();
  // A trial click waits until the button is visible, stable and not covered, but does not press
  // it. The box measured next is therefore its resting place.
  await button.click({ trial: true });
  const place = await button.boundingBox();
  await scrollToEnd(page);
  // The box is relative to the viewport, so an unchanged box after scrolling means that the button
  // did not move with the page.
  await poll(() => button.boundingBox()).toEqual(place);
  await button.click();
  await page.getByRole('button', { name: 'Shift notes' }).click();
  await waitForForm(page);
  await page.close();
});

test.each([
  ['phone', phone],
  ['desktop', desktop],
])('on a %s the text below widgets does not shift while they load', async (_, device) => {
  const restore = writePage(
    '<p>Above</p>',
    widget('NewsStage', { title: 'News', conf: { ...companyNews, 'hide-if-empty': true } }),
    widget('Button', { conf: { href: 'mailto:people@kvor.example' } }, 'Ask us'),
    '<p>Below</p>',
  );
  const page = await openPage('start', device, '+quellish_news_slider');
  // The delay is added after signing in, so it slows the load of the content page and not the
  // start. It stretches the loading states over many frames, where a shift can be seen.
  await page.route('**/*', async route => {
    await new Promise(resolve => setTimeout(resolve, 150));
    await route.continue();
  });
  // Watching starts before the navigation and inside the page, so that each animation frame is
  // measured. Polling from outside would miss short shifts.
  const places = await page.evaluate(
    path =>
      new Promise<number[]>(resolve => {
        const seen = new Set<number>();
        const watch = () => {
          const [above, below] = ['Above', 'Below'].map(text =>
            [...document.querySelectorAll('.rich-text > p')].find(({ textContent }) => textContent === text),
          );
          if (above && below) {
            const distance = below.getBoundingClientRect().top - above.getBoundingClientRect().top;
            // Text that is not fully opaque counts as distance 0. If it is hidden in one frame and
            // 400 px down in another, the range is 400 and the test fails.
            seen.add(getComputedStyle(below).opacity === '1' ? distance : 0);
          }
          // Measuring ends once a slide has been rendered in the stage, as nothing above the lower
          // text is then a placeholder for it.
          if (document.querySelector('.rich-text > p ~ .news-stage-wrapper .slide-post')) resolve([...seen]);
          else requestAnimationFrame(watch);
        };
        watch();
        NavigationMgr.goTo(path);
      }),
    `/content/page/${menuId('shift-board')}`,
  );
  // Distances of 412 and 414 pass, 412 and 415 do not.
  expect(Math.max(...places) - Math.min(...places)).toBeLessThan(3);
  restore();
  await page.close();
});

test.each([
  ['-quellish_news_feed', '.image-link'],
  ['+quellish_news_feed', '.news-feed-post-media-link'],
])('in a narrow column the picture stands above the headline: %s', async (flags, picture) => {
  // The feed is the second part of the section, which puts it into the narrower column.
  const restore = writePage(section('66-33', ['<p>Text</p>', widget('NewsFeed', { conf: companyNews })]));
  const page = await openPage('shift-board', desktop, flags);
  const card = page.locator('.news-feed-widget [data-post-id]').first();
  const [image, headline] = [card.locator(picture), card.locator('h2, h3')];
  await headline.waitFor();
  const bottom = await image.evaluate(element => element.getBoundingClientRect().bottom);
  expect(await headline.evaluate(element => element.getBoundingClientRect().top)).toBeGreaterThan(bottom);
  restore();
  await page.close();
});
