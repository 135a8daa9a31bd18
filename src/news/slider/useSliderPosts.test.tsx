// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { NewsSourceType } from '~/content/blocks/newsSlider/NewsSliderProps';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { render, setUpApp } from '~/testing';
import { useSliderPosts } from './useSliderPosts';

const Status = () => useSliderPosts({ sourceID: 'c', sourceType: NewsSourceType.CHANNEL }).status;

test('posts that could not be loaded are loaded once the browser is online', async () => {
  setUpApp();
  const load = vi.spyOn(NewsApi.prototype, 'getChannelPosts').mockRejectedValue(new Error('offline'));
  const root = render(<Status />);
  await vi.waitFor(() => expect(root.textContent).toBe('failed'));
  load.mockResolvedValue({ total: 0, data: [] });
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(root.textContent).toBe('loaded'));
});
