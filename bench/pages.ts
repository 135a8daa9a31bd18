/** The two pages that are compared: the app as an employee sees it, and the least that shows the same posts. */
import type { Browser, CDPSession, Page } from 'playwright-core';
import type { Demo } from '../demo/server';
import { phone } from '../e2e/support/app';
import { signIn } from '../e2e/support/signIn';

export interface MeasuredPage {
  page: Page;
  devtools: CDPSession;
  url: string;
  /** The headline of a post that can be read. */
  headline: string;
  /** Scrolls the list to its end once it is shown as one list. */
  showList(): Promise<void>;
}

async function open(browser: Browser) {
  const context = await browser.newContext({ locale: 'en-US', ...phone });
  // Functions that run in the page were compiled with a helper that the page does not have.
  await context.addInitScript('globalThis.__name = value => value');
  const page = await context.newPage();
  return { context, page, devtools: await context.newCDPSession(page) };
}

export async function appPage(browser: Browser, demo: Demo): Promise<MeasuredPage> {
  const { page, devtools } = await open(browser);
  await page.goto(demo.url);
  await signIn(page);
  const headline = '.headline-text';
  return {
    page,
    devtools,
    url: `${demo.url}/`,
    headline,
    async showList() {
      await page.locator('[data-feed-type=posts]').first().click();
      await page.waitForTimeout(1000);
    },
  };
}

/** Signed in as the same person, with the requests that are needed and nothing around the list. */
export async function barePage(browser: Browser, demo: Demo, newsPage: string): Promise<MeasuredPage> {
  const { context, page, devtools } = await open(browser);
  await context.route('**/bare', route =>
    route.fulfill({ contentType: 'text/html', body: bareMarkup(newsPage) }),
  );
  const url = `${demo.url}/bare`;
  await page.goto(url);
  await page.evaluate(
    async credentials => {
      const answer = await fetch('/api/sessions', {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(credentials),
      });
      localStorage.setItem('bare-session', (await answer.json()).sessionID);
    },
    await accountOf('ada.brandt'),
  );
  return { page, devtools, url, headline: 'article h2', showList: async () => undefined };
}

async function accountOf(userName: string) {
  const { accounts } = await import('../demo/accounts.json');
  const account = accounts.find(candidate => candidate.userName === userName);
  return { identifier: userName, secret: account?.password };
}

const bareMarkup = (newsPage: string) => `<!doctype html>
<meta name="viewport" content="width=device-width">
<style>body { font: 15px/1.5 system-ui } img { width: 100%; height: 200px; object-fit: cover }</style>
<main></main>
<script>
  const list = document.querySelector('main');
  let loading = false, offset = 0, hasMore = true;
  async function load() {
    if (loading || !hasMore) return;
    loading = true;
    const answer = await fetch('/api/menu/${newsPage}/posts?platform=android&limit=15&offset=' + offset, {
      headers: { 'Trovane-Session': localStorage.getItem('bare-session') },
    });
    const { data, total } = await answer.json();
    for (const post of data) {
      const texts = post.contents ? Object.values(post.contents)[0] : post;
      const article = document.createElement('article');
      const picture = (post.image || texts.image || {}).compact;
      article.innerHTML = (picture ? '<img loading="lazy" src="' + picture.url + '">' : '') + '<h2></h2><p></p>';
      article.querySelector('h2').textContent = texts.title || post.title || 'Post';
      article.querySelector('p').textContent = texts.teaser || '';
      list.append(article);
    }
    offset += data.length;
    hasMore = data.length > 0 && offset < total;
    loading = false;
    onScroll();
  }
  const onScroll = () => {
    if (innerHeight + scrollY > document.documentElement.scrollHeight - 2000) load();
  };
  if (localStorage.getItem('bare-session')) load();
  addEventListener('scroll', onScroll);
</script>`;
