// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { NewsSourceType } from '~/content/blocks/newsSlider/NewsSliderProps';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { selectPost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { buildPost, render, setUpApp } from '~/testing';
import { noteLikes } from '../social/ownLikes';
import { useSliderPosts } from './useSliderPosts';

/**
 * Shows the hook's status as text, so that the tests can wait for it. Both replace the request for
 * channel posts by a mock and check what the hook does with its result.
 */
const Status = () => useSliderPosts({ sourceID: 'c', sourceType: NewsSourceType.CHANNEL }).status;

test('posts that could not be loaded are loaded once the browser is online', async () => {
  setUpApp();
  const load = vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockRejectedValue(new Error('offline'));
  const root = render(<Status />);
  await vi.waitFor(() => expect(root.textContent).toBe('failed'));
  // The answer must change before the event, and the event must follow the failure, since the hook
  // retries only in the status 'failed'.
  load.mockResolvedValue({ total: 0, data: [] });
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(root.textContent).toBe('loaded'));
});

test('a like stays if the posts were requested before it', async () => {
  setUpApp();
  const now = Date.now();
  const likes = { isLiked: true, total: 1 };
  vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockImplementation(async () => {
    // The hook has already noted its request time. Moving the clock on by a second makes the like
    // clearly later; within the same millisecond the response would win.
    vi.spyOn(Date, 'now').mockReturnValue(now + 1000);
    noteLikes('p', likes);
    return { total: 1, data: [buildPost({ id: 'p' })] };
  });
  const root = render(<Status />);
  await vi.waitFor(() => expect(root.textContent).toBe('loaded'));
  expect(selectPost(store.getState(), 'p')?.likes).toEqual(likes);
});
