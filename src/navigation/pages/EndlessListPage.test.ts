// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '~/foundation/app/App';
import { Deferred } from '~/foundation/app/Deferred';
import { type ApiError, api } from '~/foundation/server/api';
import type { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { EndlessListPage } from './EndlessListPage';

const requests: { isFirst: boolean; answer: Deferred<string, ApiError> }[] = [];
const names = () => requests.map(({ isFirst }) => (isFirst ? 'first' : 'next'));

class SamplePage extends EndlessListPage<string> {
  override content = document.createElement('div');
  override scroller = document.createElement('div');
  drawn: string[] = [];
  errors: string[] = [];
  hasMore = true;
  height = 2000;

  constructor() {
    super();
    vi.spyOn(this.content, 'scrollHeight', 'get').mockImplementation(() => this.height);
    vi.spyOn(this.content, 'clientHeight', 'get').mockReturnValue(500);
  }
  requestPage(isFirst: boolean) {
    const answer = new Deferred<string, ApiError>();
    requests.push({ isFirst, answer });
    return answer.promise();
  }
  renderPage(text: string) {
    this.drawn.push(text);
  }
  hasMorePages = () => this.hasMore;
  _onError(error: ApiError) {
    this.errors.push(error.type);
  }
  leave() {
    this.abortRequests();
    this._removeScrollHandler();
  }
  scrollToEnd() {
    this.height += 1000;
    this.content.scrollTop = this.height - 500;
    this.content.dispatchEvent(new Event('scroll'));
  }
}

const answerLast = (text: string) => requests.at(-1)?.answer.resolve(text);
const afterLoad = vi.fn();
let page: SamplePage;

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  requests.length = 0;
  Object.assign(we, { mobile: true, api, i18n: { get: (key: string) => key } });
  // An aborted request fails immediately.
  vi.spyOn(api, 'abortCall').mockImplementation(call => {
    const request = requests.find(({ answer }) => answer.promise() === call);
    request?.answer.reject({ type: 'req-abort-by-user' });
    return null;
  });
  page = new SamplePage();
  page.pullToRefresh = { afterLoad } as unknown as PullToRefresh;
});
afterEach(() => vi.useRealTimers());

test('a next page requested during a reload is loaded once, after it', () => {
  page._loadFeed(true);
  page._loadFeed();
  page._loadFeed();
  expect(names()).toEqual(['first']);
  answerLast('one');
  vi.advanceTimersByTime(99);
  expect(names()).toEqual(['first']);
  vi.advanceTimersByTime(1);
  expect(names()).toEqual(['first', 'next']);
});

test('a reload aborts the request for the next page, and a second reload is ignored', () => {
  page._loadFeed();
  page._loadFeed(true);
  expect([names(), page.errors]).toEqual([['next', 'first'], ['req-abort-by-user']]);
  page._loadFeed(true);
  expect([requests.length, afterLoad.mock.calls.length]).toEqual([2, 1]);
  answerLast('new');
  expect([page.drawn, afterLoad.mock.calls.length]).toEqual([['new'], 2]);
});

test.each([
  ['req-abort-by-user', ['first']],
  ['unknown-error', ['first', 'next']],
])('after the failure "%s" of a reload these pages are requested: %j', (type, expected) => {
  page._loadFeed(true);
  page._loadFeed();
  requests[0].answer.reject({ type });
  expect([names(), afterLoad.mock.calls.length]).toEqual([expected, 1]);
});

test('loads more pages until the screen is full, then when the user scrolls near the end', () => {
  page.height = 505;
  page._loadFeed(true);
  answerLast('short');
  vi.advanceTimersByTime(200);
  expect([names(), page.scroller.className]).toEqual([['first', 'next'], 'more']);

  page.height = 2000;
  answerLast('long');
  vi.advanceTimersByTime(50);
  // Too early, so the next page follows later.
  page.scrollToEnd();
  expect(requests.length).toBe(2);
  vi.advanceTimersByTime(50);
  expect(requests.length).toBe(3);

  page.hasMore = false;
  answerLast('last');
  vi.advanceTimersByTime(200);
  page.scrollToEnd();
  expect([requests.length, page.scroller.className]).toEqual([3, '']);
});

test.each([505, 2000])('scrolling or a button retries a failed next page, in a list of %i px', height => {
  page.height = height;
  page._loadFeed(true);
  answerLast('one');
  vi.advanceTimersByTime(200);
  const scroll = () => {
    page.content.scrollTop = height - 500;
    page.content.dispatchEvent(new Event('scroll'));
  };
  scroll();
  for (const attempt of [2, 3]) {
    expect(requests.length).toBe(attempt);
    requests.at(-1)?.answer.reject({ type: 'unknown-error' });
    vi.advanceTimersByTime(500);
    scroll();
  }
  expect(requests.length).toBe(4);
  requests.at(-1)?.answer.reject({ type: 'unknown-error' });
  page.scroller.querySelector('button')?.click();
  expect([requests.length, page.scroller.querySelector('button')]).toEqual([5, null]);
});

test.each([
  ['was waiting for the reload', true],
  ['would have been loaded to fill the screen', false],
])('loads nothing after the page was closed, even if the next page %s', (_when, isWanted) => {
  page.height = 500;
  page._loadFeed(true);
  if (isWanted) page._loadFeed();
  answerLast('one');
  page.leave();
  vi.advanceTimersByTime(1000);
  expect(names()).toEqual(['first']);
});

test.each([
  ['fails', () => requests[0].answer.reject({ type: 'unknown-error' })],
  ['is given up for another list', () => page.leave()],
])('the rows may move at once if the reload that watches them %s', (_end, end) => {
  const watchChange = vi.fn(() => () => {});
  page._loadFeed(true);
  page.watchChange = watchChange;
  end();
  page._loadFeed(true);
  answerLast('chosen');
  expect([page.drawn, watchChange.mock.calls.length]).toEqual([['chosen'], 0]);
});
