/** Reading content pages on phones and desktops, and attempts of editors to run scripts in them. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { installationId } from '../demo/data/installations';
import { seedId } from '../demo/ids';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import { becomes, settles } from './support/becomes';
import { holdBack } from './support/holdBack';
import { signIn } from './support/signIn';
import { watchShifts } from './support/watchShifts';

// With this flag, the content below overlays is also hidden from screen readers on phones.
const app = appForFile({ flags: '+accessibility', isolate: true });

/**
 * Both the class searched by textOf and the path built by addressOf come from this id, so a slug
 * leads to one and the same menu entry in both.
 */
const menuId = (slug: string) => seedId(`menu ${slug}`);
const textOf = (page: Page, slug: string) => page.locator(`.staticPage.plugin-${menuId(slug)} .rich-text`);

const addressOf = (slug: string) => `/content/page/${menuId(slug)}`;
/**
 * Waits for the first element directly inside the text, so a container that is still empty does
 * not count as shown. It returns no boolean: a text that stays away makes the wait time out and
 * the test fail.
 */
const isShown = (page: Page, slug: string) => textOf(page, slug).locator('> *').first().waitFor();

/**
 * Moves inside the running app instead of loading the address anew. What a test has put on
 * `window` before, such as `moved` or `calls`, therefore survives the step.
 */
async function goTo(page: Page, slug: string) {
  await page.evaluate(path => NavigationMgr.goTo(path), addressOf(slug));
  await isShown(page, slug);
}

/**
 * Signs in from the start page, and resolves only when later calls of NavigationMgr.goTo hold.
 * Without a user name, signIn decides who it is.
 */
async function openApp(options: BrowserContextOptions = desktop, userName?: string) {
  const page = await app.open('/', options);
  await signIn(page, userName);
  // The start would close anything that is opened before the menu has been loaded.
  await page.waitForFunction(() => NavigationMgr.hasSidebar);
  return page;
}

async function openPage(slug: string, options?: BrowserContextOptions) {
  const page = await openApp(options);
  await goTo(page, slug);
  return page;
}

test.each([
  ['phone', phone],
  ['desktop', desktop],
])('on a %s a long text does not shift while it loads, and is accessible', async (_, options) => {
  // Starting on another page leaves time to install the watch before the long text is loaded.
  // Opened directly, the text could have shifted before anyone looked.
  const page = await openPage('working-here', options);
  await watchShifts(page, '.rich-text');
  await goTo(page, 'text-samples');
  await page.locator('.grid-gallery img').first().waitFor();
  // Pictures that arrive late could still push the text down, so the list of shifts is read only
  // after the network has gone quiet.
  await page.waitForLoadState('networkidle');
  expect(await page.evaluate(() => (window as unknown as { moved: string[] }).moved)).toEqual([]);
  expect(await findAccessibilityViolations(page)).toEqual([]);
});

test('pictures open full screen, videos play, wide tables scroll, links lead on', async () => {
  const page = await openPage('text-samples', phone);
  const text = textOf(page, 'text-samples');
  // Only a picture directly in the text is meant. Those inside the gallery are deeper and do not
  // match.
  await text.locator('> img').click();
  await becomes(() => page.evaluate(() => !!globalThis.pswp?.opener.isOpen), true);
  await page.keyboard.press('Escape');
  await becomes(() => page.evaluate(() => !!globalThis.pswp), false);

  await text.locator('.video .play').click();
  await page.locator('.dialog video').waitFor();
  await page.locator('.dialog .ok-button').click();
  await becomes(() => page.locator('.dialog').count(), 0);

  const table = text.locator('.table-wrap');
  // focus() does nothing on an element that cannot hold the focus, so the arrow key only scrolls
  // the table if its wrapper can.
  await table.focus();
  await page.keyboard.press('ArrowRight');
  // Scrolling by key may take several frames, so the position is polled instead of read once.
  await expect.poll(() => table.evaluate(({ scrollLeft }) => scrollLeft)).toBeGreaterThan(0);

  await text.getByRole('link', { name: 'to another page' }).press('Enter');
  await isShown(page, 'working-here');
});

test('a press on Zoom while the viewer comes or goes does not keep it open', async () => {
  const page = await openPage('text-samples');
  const picture = textOf(page, 'text-samples').locator('> img');
  const isGone = () => becomes(() => page.locator('.pswp').count(), 0);
  await picture.click();
  // dispatchEvent sends the click without waiting for the button to be visible and at rest, as
  // click() would. That way it arrives while the viewer is still opening.
  await page.locator('.pswp__button--zoom').dispatchEvent('click');
  await page.keyboard.press('Escape');
  await isGone();

  // The viewer has its own address, which may go at another moment than its elements. The second
  // round only starts once both are gone.
  await becomes(() => page.evaluate(() => location.pathname.includes('photo-view')), false);
  await picture.click();
  await becomes(() => page.evaluate(() => !!globalThis.pswp?.opener.isOpen), true);
  // Closing and clicking share one evaluate, so no round trip to the browser lies between them and
  // the click meets a viewer that has just begun to close.
  await page.evaluate(() => {
    globalThis.pswp?.close();
    document.querySelector<HTMLElement>('.pswp__button--zoom')?.click();
  });
  await isGone();
});

test('pictures of unknown size keep their proportions', async () => {
  const page = await openPage('text-samples');
  const picture = textOf(page, 'text-samples').locator('> img');
  await picture.click();
  await becomes(() => page.evaluate(() => !!globalThis.pswp?.opener.isOpen), true);
  // The address is taken from the slide on show, so the viewers created below load the same
  // picture as the app's own.
  const src = await page.evaluate(() => globalThis.pswp?.currSlide?.data.src ?? '');
  await page.keyboard.press('Escape');
  await becomes(() => page.locator('.pswp').count(), 0);
  // 0 gives the viewer no size at all, while 100 claims a square. Neither tells the true
  // proportions, which have to come from the loaded picture.
  for (const side of [0, 100]) {
    await page.evaluate(([src, side]) => new we.ui.widget.PhotoSwipe!([{ src, w: side, h: side }]), [
      src,
      side,
    ] as const);
    const shown = page.locator('.pswp__img');
    // Divides the shown proportions by the natural ones. A picture of 1200 × 800 drawn at 600 ×
    // 400 gives 600 / 400 / 1200 * 800 = 1, but squeezed into 100 × 100 it gives about 0.67.
    // Before loading, the natural size is 0 and the result is NaN, which does not match either.
    // closeTo(1, 1) accepts a difference below 0.05.
    await becomes(
      () =>
        shown.evaluate(
          (image: HTMLImageElement) =>
            (image.clientWidth / image.clientHeight / image.naturalWidth) * image.naturalHeight,
        ),
      expect.closeTo(1, 1),
    );
    await page.keyboard.press('Escape');
    // The next round looks for `.pswp__img` in the whole page, so the old viewer has to be gone or
    // two pictures could match.
    await becomes(() => page.locator('.pswp').count(), 0);
  }
});

test('a photo viewer that cannot load says so, and a late one does not cover the next page', async () => {
  const page = await openPage('text-samples');
  const picture = textOf(page, 'text-samples').locator('> img');
  const bundles = '**/static/js/async/**';
  await page.route(bundles, route => route.abort());
  await picture.click();
  await page.getByText('There is no connection').click();
  // The aborting route has to go before the next attempt, which must reach the server again: the
  // failed load may not be remembered as final.
  await page.unroute(bundles);

  const sendBundles = await holdBack(page, bundles);
  await picture.click();
  // The other page is shown while the viewer's code is still held back. Only then is the code
  // released, so it arrives when its picture is no longer there.
  await goTo(page, 'working-here');
  sendBundles();
  await page.waitForResponse(bundles);
  // The count is 0 even before the bundles arrive, so waiting for 0 would succeed at once and miss
  // a viewer that comes late. That is why this uses settles and not becomes.
  expect(await settles(() => page.locator('.pswp').count())).toBe(0);
});

test('Back closes an open document and leaves its page where it was, also after another page', async () => {
  // Set before the app is opened, so that the flag already applies when it starts.
  app.demo.control({ flags: '+preview_pdf_viewer' });
  const page = await openPage('text-samples');
  // The scroll position is rounded, so that fractions of a pixel do not make two equal places
  // differ.
  const where = () => page.evaluate(() => [location.pathname, Math.round(scrollY)]);
  const viewer = page.locator('.ui-commons__pdf-viewer__wrapper');
  const file = textOf(page, 'text-samples').locator('.attachment.pdf').first();
  await page.waitForLoadState('networkidle');
  // A click scrolls its target into view by itself. Doing this beforehand keeps the position noted
  // in `before` valid for the moment of the click.
  await file.scrollIntoViewIfNeeded();
  const before = await where();
  await file.click();
  await viewer.locator('canvas').first().waitFor();
  await page.goBack();
  await becomes(() => viewer.count(), 0);
  await becomes(where, before);

  // Goes through a real change of page this time. Back then has to build the text again and
  // restore its scroll position, instead of merely taking away a viewer above it.
  await page.evaluate(() => NavigationMgr.goTo('/about'));
  await page.locator('.page.settings').waitFor();
  await page.goBack();
  await becomes(where, before);
});

test('a picture above a dialog fits the window, and Escape closes only the picture', async () => {
  const page = await openPage('text-samples');
  // Serves here only to get a dialog above the page.
  await page.evaluate(() => NavigationMgr.confirmChangeDiscard());
  await page.locator('.dialog.open').waitFor();
  // The dialog lies above the picture, so a real click would not get through. The event is sent to
  // the picture directly.
  await textOf(page, 'text-samples').locator('> img').dispatchEvent('click');
  await becomes(() => page.evaluate(() => !!globalThis.pswp?.opener.isOpen), true);
  expect(await page.locator('.pswp').boundingBox()).toMatchObject({ y: 0, height: 900 });
  await page.keyboard.press('Escape');
  // Turns false only when the viewer is gone and its address as well. The dialog is counted after
  // that, when Escape has had its full effect.
  await becomes(
    () => page.evaluate(() => !!globalThis.pswp || location.pathname.includes('photo-view')),
    false,
  );
  expect(await page.locator('.dialog.open').count()).toBe(1);
});

test('a text in another language can be translated, and the original shown again', async () => {
  app.demo.control({ users: { 'ada.brandt': { config: { locale: 'de_DE' } } } });
  const page = await openPage('text-samples');
  const text = textOf(page, 'text-samples');
  await page.getByRole('button', { name: 'See translation' }).click();
  await text.getByText('Automatisch übersetzt').waitFor();
  // The locale is written `de_DE` in the settings, but the lang attribute needs the hyphen, as
  // screen readers choose their voice by it.
  expect(await page.locator('.rich-text[lang="de-DE"]').count()).toBe(1);
  await page.getByRole('button', { name: 'See original' }).press('Enter');
  await becomes(() => text.getByText('Automatisch übersetzt').count(), 0);
});

test('content cannot cover the app, on a page and in a post', async () => {
  const page = await openApp(desktop, 'jonas.weber');
  // If these styles were kept as written, the link would fill the whole window and lie above the
  // app's own header.
  const content =
    '<p>Text</p><a href="https://a.example" style="position:fixed;inset:0;z-index:99999">Sign in</a>';
  // The calls run in the page as the signed-in user, who therefore has to be allowed to edit the
  // page and to publish in the channel. Only the id of the new post comes back, as its address
  // needs it.
  const postID = await page.evaluate(
    async ([pageID, channelID, contents]) => {
      await we.api.updateInstallation(pageID, { contents });
      return (await we.api.createArticle(channelID, { contents, published: true })).id;
    },
    [
      seedId('installation first-day'),
      installationId('company'),
      { en_US: { title: 'Cover', content } },
    ] as const,
  );
  for (const path of [addressOf('first-day'), `/content/news/article/${postID}`]) {
    await page.evaluate(target => NavigationMgr.goTo(target), path);
    const link = page.locator(
      `${path.includes('news') ? '.page.post' : '.staticPage'} a[href="https://a.example"]`,
    );
    // The link has to be shown in both places. The check below is about where it lies, and not
    // about whether it was removed.
    await link.waitFor();
    // elementFromPoint returns the topmost element at a point. Near the window's corner, that
    // would be the link if it had been stretched over everything.
    const coversCorner = await link.evaluate(element => document.elementFromPoint(5, 5) === element);
    expect(coversCorner).toBe(false);
  }
});

/** Each of these would call `ran` if the app did not prevent it. */
const attempts = [
  '<script>ran(1)</script>',
  '<img src="x" onerror="ran(2)">',
  '<svg onload="ran(3)"><animate onbegin="ran(3)" attributeName="x" dur="1s"/></svg>',
  '<a href="javascript:ran(4)">x</a><a href="java&#9;script:ran(4)">x</a><a href="&#1;javascript:ran(4)">x</a>',
  '<a class="attachment pdf" href="javascript:ran(5)"><span class="inner"><span class="title">x</span></span></a>',
  '<a class="attachment mp3" href="javascript:ran(6)"><span class="inner"><small>x</small></span></a>',
  '<iframe src="javascript:parent.ran(7)"></iframe><iframe srcdoc="<script>parent.ran(7)</script>"></iframe>',
  '<p style="background: url(javascript:ran(8))" onclick="ran(8)" onmouseover="ran(8)">x</p>',
  '<button onclick="ran(9)" formaction="javascript:ran(9)">x</button>',
  '<form action="javascript:ran(10)"><button>x</button></form>',
  '<table><thead onclick="ran(12)"><tr><th>x</th></tr></thead></table><img alt="<thead" onerror="ran(12)" src="x">',
  `<div class="picture-gallery" data-type="thumbnails"><figure data-src='x" onerror="ran(13)' title='"><img src=x onerror=ran(13)>' width="9" height="9"></figure></div>`,
  `<div class="picture-gallery" data-type="slideshow"><figure class="gallery-image" data-src="x');}</style><img src=x onerror=ran(14)>"></figure></div>`,
  `<div class="video" data-url="javascript:ran(15)" data-html="${encodeURIComponent('<video onerror="ran(15)"><source onerror="ran(15)"></video><img src=x onerror=ran(15)>')}"><div class="blocker"></div></div>`,
  `<div class="video" data-html="${encodeURIComponent('<iframe src="javascript:parent.ran(16)" onload="ran(16)"></iframe>')}"><div class="blocker"></div></div>`,
  '<div data-widget-src="internal://trovane.content.widgets.Echo" data-widget-title="Echo &lt;img src=x onerror=ran(17)&gt;" data-widget-title-link="javascript:ran(17)"><img src=x onerror="ran(17)">{{user.profile.position}}</div>',
  '<div data-widget-src="internal://we.api.signout">x</div><div data-widget-src="javascript:ran(18)">x</div>',
  // Last, because it hides everything after it.
  '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=ran(11)&gt;">',
];

test('nothing that an editor writes into a page runs a script', async () => {
  const page = await openApp(desktop, 'jonas.weber');
  // All of this is in place before the page is opened, so that `ran` and the widget exist when the
  // markup is inserted. The attempts are separated by paragraphs and stored as one text.
  await page.evaluate(
    async ([id, content]) => {
      const calls: number[] = [];
      // The number passed to `ran` tells which attempt got through: if `calls` ends as [2], it was
      // the picture with the onerror handler.
      Object.assign(window, { calls, ran: (attempt: number) => calls.push(attempt) });
      // Like many widgets, it inserts its stored markup.
      class Echo {
        element = document.createElement('div');
        constructor({ innerHTML }: { innerHTML: string }) {
          // Script elements inserted through innerHTML do not run, but handlers such as onerror
          // do.
          this.element.innerHTML = innerHTML;
        }
        getWidget() {
          return this.element;
        }
      }
      zura.setModule('trovane.content.widgets.Echo', Echo);
      // This is the value that the placeholder `{{user.profile.position}}` names. Markup could
      // also come in through it, after the text itself has been checked.
      Object.assign(we.authMgr.getUser()?.profile ?? {}, { position: '<img src=x onerror=ran(17)>' });
      await we.api.updateInstallation(id, { contents: { en_US: { content } } });
    },
    [seedId('installation hangar-two'), attempts.join('<p>–</p>')],
  );
  await goTo(page, 'hangar-two');
  const text = textOf(page, 'hangar-two');
  // The widget's title and the play button are added by the app. Waiting for both ensures that the
  // text has been processed, as an empty list of calls would prove nothing before that.
  await text.locator('.content-widget-title').waitFor();
  await text.locator('.video .play').first().waitFor();
  await text.evaluate(root => {
    // Other links would leave the page.
    window.addEventListener('click', event => {
      // The click may hit an element inside a link, so the link is looked up from there. Only http
      // and https are stopped; `javascript:` addresses must stay able to run, or the test could
      // not notice them.
      const link = (event.target as Element).closest('a');
      if (link?.protocol.startsWith('http')) event.preventDefault();
    });
    // querySelectorAll returns a fixed list, so elements that are added by the clicks do not
    // prolong the loop.
    for (const element of root.querySelectorAll<HTMLElement>('*')) {
      element.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
      // SVG and MathML elements have no click method, hence the optional call.
      element.click?.();
    }
  });
  // Failed pictures and followed links report later than the clicks. If all goes well nothing
  // happens that could be waited for, so a fixed time has to do.
  await page.waitForTimeout(500);
  expect(await page.evaluate(() => (window as unknown as { calls: number[] }).calls)).toEqual([]);
  // One attempt names `we.api.signout` as its widget. Had it been called, the user would be gone
  // although `calls` is empty.
  expect(await page.evaluate(() => we.authMgr.hasUser())).toBe(true);
});

test('an anchor is found by menu item and by installation, in both generations', async () => {
  const installation = [...app.demo.backend.state.installations.values()].find(({ contents }) =>
    contents?.en_US?.content?.includes('Whether you bend metal'),
  )!;
  // One filler puts the heading more than 2000 pixels down, so a scrollY above 1500 shows that the
  // jump took place, and one below 500 that the link led back up. The second filler leaves enough
  // room below to scroll that far.
  const filler = '<p style="height: 2000px">x</p>';
  const content = `${filler}<h2 id="über-uns">Über uns</h2><a href="#_Toc1">Top</a>${filler}`;
  // Office programs mark chapters like this.
  const chapter = '<h1><a name="_Toc1"></a>Chapter 1</h1>';
  // Changes the demo server's data directly, before the app is opened and can load the old text.
  installation.contents = { en_US: { ...installation.contents!.en_US, content: chapter + content } };
  const page = await app.open('/');
  await signIn(page);
  const menuItemID = await page.evaluate(
    id => we.authMgr.getMenu()?.find(({ installation }) => installation?.id === id)?.id,
    installation.id,
  );
  for (const sign of ['+', '-']) {
    app.demo.control({ flags: `${sign}quellish_client_pages_rework` });
    for (const path of [`/content/page/${menuItemID}`, `/content/page/${installation.id}/i`]) {
      // Going to an address that differs only in its hash would not load the page again. The blank
      // page between them makes every round a full start.
      await page.goto('about:blank');
      // URL encodes the anchor, so `#über-uns` becomes `#%C3%BCber-uns` and has to be decoded
      // before it matches the id.
      await page.goto(new URL(`${path}#über-uns`, app.demo.url).href);
      await page.getByRole('heading', { name: 'Über uns' }).waitFor();
      await becomes(() => page.evaluate(() => scrollY > 1500), true);
      // The target has only a name and no id, so both ways of marking an anchor are covered.
      await page.getByRole('link', { name: 'Top' }).click();
      await becomes(() => page.evaluate(() => scrollY < 500), true);
    }
  }
});

test('a removed page says so and leads back, one that fails can be loaded again', async () => {
  const removed = seedId('removed');
  for (const sign of ['+', '-']) {
    app.demo.control({ flags: `${sign}quellish_client_pages_rework` });
    const page = await openApp(phone);
    for (const path of [`/content/page/${removed}`, `/content/page/${removed}/i`]) {
      await page.evaluate(url => NavigationMgr.goTo(url), path);
      const notice = page.locator('.blank-slate', { hasText: 'This page is no longer available.' });
      await notice.getByRole('button', { name: /^(Back|Go to the home page)$/ }).click();
      // Without this, the second round could find the notice of the first one and press its button
      // again.
      await notice.waitFor({ state: 'detached' });
    }
    // Only one request fails, so the page shows the error first and the press on Reload succeeds.
    // It is set after the start, which might otherwise use up the failure.
    app.demo.control({ failures: [{ path: `/api/menu/${menuId('working-here')}`, status: 503, times: 1 }] });
    await page.evaluate(url => NavigationMgr.goTo(url), addressOf('working-here'));
    await page.getByRole('button', { name: 'Reload' }).click();
    await isShown(page, 'working-here');
    await page.context().close();
  }
});
