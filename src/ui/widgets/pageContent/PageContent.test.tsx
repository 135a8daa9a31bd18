// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { InternalLink } from '../inputs/InternalLink';
import { FeedTypeContext } from './FeedTypeContext';
import { NotFoundDetail } from './NotFoundDetail';
import { PageContent } from './PageContent';

/**
 * Tests how the page content reacts to pulling, mounting, link clicks and the feed type switch,
 * and which button appears when content is not found. Each test starts with a new container and
 * with `we` set to a mobile iOS app outside the public area. Tests that need another platform or
 * area change `we` before they render.
 */
let container: HTMLElement;
beforeEach(() => {
  Object.assign(we, { i18n: { get: (key: string) => key }, mobile: true, platform: 'ios', isPublic: false });
  container = document.createElement('div');
  document.body.replaceChildren(container);
});

describe('pull to refresh', () => {
  // A timeout runs after the pending promise callbacks, so the page has dealt with the failure by
  // then.
  const settle = () => new Promise(resolve => setTimeout(resolve));

  function render() {
    let finish: (() => void) | undefined;
    // The promise stays open until `fail` rejects it, which keeps the page in its loading state
    // for as long as a test needs.
    const onPullToRefresh = vi.fn(() => new Promise<void>((_, reject) => (finish = reject)));
    mount(container, <PageContent onPullToRefresh={onPullToRefresh} />);
    const page = container.querySelector('.page-content') as HTMLElement;
    // The touches are added to a plain event, with only the coordinate that matters here.
    const touch = (type: string, screenY = 0) =>
      page.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), { touches: [{ screenY }] }));
    // `scrolled` is the scroll position at the end of the gesture. Unless given, it is the one at
    // the start, so the page does not move in between.
    const pull = (distance: number, scrolled = page.scrollTop) => {
      touch('touchstart', 100);
      touch('touchmove', 100 + distance);
      page.scrollTop = scrolled;
      touch('touchend');
    };
    return { onPullToRefresh, page, pull, fail: () => finish?.() };
  }
  const indicator = () => container.querySelector('.scroller .ptr')?.className;

  test('starts at 80 pixels on iOS, and ends after a failure', async () => {
    const { onPullToRefresh, pull, fail } = render();
    // The finger moves from 100 to 179, one pixel short of the limit.
    pull(79);
    expect([onPullToRefresh.mock.calls.length, indicator()]).toEqual([0, 'ptr']);
    pull(85);
    expect([onPullToRefresh.mock.calls.length, indicator()]).toEqual([1, 'ptr ptr--state-loading']);
    // A pull during loading is ignored, so the count is still 1 after the failure.
    pull(85);
    fail();
    await settle();
    expect([onPullToRefresh.mock.calls.length, indicator()]).toEqual([1, 'ptr']);
  });

  test('starts at 90 pixels elsewhere, and only at the top of the page', () => {
    Object.assign(we, { platform: 'android' });
    const { onPullToRefresh, page, pull } = render();
    // 85 pixels would be enough on iOS.
    pull(85);
    page.scrollTop = 10;
    pull(95);
    page.scrollTop = 0;
    // This pull begins at the top, but the page has scrolled by 10 when it ends.
    pull(95, 10);
    page.scrollTop = 0;
    pull(0);
    // On a desktop the window scrolls.
    vi.stubGlobal('scrollY', 10);
    pull(95);
    vi.stubGlobal('scrollY', 0);
    // None of the five pulls so far may have counted; the next one shows that the same distance
    // works at the top.
    expect([onPullToRefresh.mock.calls.length, indicator()]).toEqual([0, 'ptr']);
    pull(95);
    expect(onPullToRefresh).toHaveBeenCalledOnce();
  });
});

test('passes the scrolling element to the page, and resets it on unmount', () => {
  const elements: (string | undefined)[] = [];
  const render = () =>
    mount(container, <PageContent setScrollerRef={element => elements.push(element?.className)} />);
  render();
  // The second render passes a new function, but the element has not changed and must not be
  // reported again.
  render();
  unmount(container);
  expect(elements).toEqual(['page-content scrolling', undefined]);
});

test('a click on an internal link navigates once', () => {
  const goTo = vi.fn();
  Object.assign(globalThis, { NavigationMgr: { goTo, getPage: () => null } });
  // The stub returns each address as it is, so both links count as internal.
  const ui = { parseInternalLink: (_: unknown, href: string) => href, openLink: vi.fn() };
  Object.assign(we, { util: { ...we.util, ui } });
  mount(
    container,
    <PageContent>
      <InternalLink href="/people">People</InternalLink>
      <a href="/news">News</a>
    </PageContent>,
  );
  // The first link navigates by itself, and the page around it must not do so a second time; the
  // plain link depends on the page.
  for (const link of container.querySelectorAll('a')) link.click();
  expect(goTo.mock.calls.map(([path]) => path)).toEqual(['/people', '/news']);
});

test('the feed type can be changed after the page has one', () => {
  const setFeedType = vi.fn();
  const render = (feedType?: 'posts') =>
    mount(
      container,
      <FeedTypeContext value={{ feedType, setFeedType }}>
        <PageContent showFeedTypeSwitch scrolling={false} />
      </FeedTypeContext>,
    );
  render();
  // Until the page has decided on a feed type, there is nothing to choose from.
  expect(container.querySelector('[role="radio"]')).toBeNull();
  render('posts');
  const [dashboard, posts] = container.querySelectorAll<HTMLElement>('[role="radio"]');
  // Where the DOM lacks the `ariaChecked` property, the attribute is read.
  expect([dashboard.ariaChecked ?? dashboard.getAttribute('aria-checked'), posts.className]).toEqual([
    'false',
    'active',
  ]);
  dashboard.click();
  expect(setFeedType).toHaveBeenCalledWith('dashboard');
});

test.each([
  [false, 'Lostfeed.error.reload'],
  [true, 'Lostfeed.error.publicfeed.public.login.button'],
])('shows the right button if content is not found (public area: %s)', (isPublic, text) => {
  Object.assign(we, { isPublic });
  mount(container, <NotFoundDetail errorMessage="Lost" onReloadClick={() => undefined} />);
  // The text is the message and the keys in a row: "Lost" and the reload key, or "Lost", the
  // public hint and the login key.
  expect(container.textContent).toBe(text);
});
