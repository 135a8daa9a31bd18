// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { removePost } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { returnToPlace } from '~/navigation/returnToPlace';
import { buildPost, setUpApp } from '~/testing';
import { MountedFeed } from './MountedFeed';

// Follows a list through leaving and returning: one instance renders three posts and is emptied, a
// post is removed from the store, and a second instance restores the rest. `isReturning` is
// stubbed because no real navigation takes place.
test('Back restores the list without a post that was deleted meanwhile', async () => {
  setUpApp({ flags: [FeatureFlag.NEWS_FEED_PLAIN_RENDERER] });
  vi.spyOn(returnToPlace, 'isReturning').mockReturnValue(true);
  const content = document.body.appendChild(document.createElement('div'));
  const getIds = () =>
    [...content.querySelectorAll<HTMLElement>('.news-feed-post')].map(card => card.dataset.postId);
  const data = ['a', 'b', 'c'].map(id => buildPost({ id }));
  const left = new MountedFeed(content);
  left.render('archive', { data, total: 3 });
  await vi.waitFor(() => expect(getIds()).toEqual(['a', 'b', 'c']));
  // Emptying is what keeps the list for later, so the post must be removed after it to be missing
  // only from the store.
  left.empty();
  store.dispatch(removePost({ id: 'b' }));
  expect(new MountedFeed(content).restore('archive')).toBe(true);
  await vi.waitFor(() => expect(getIds()).toEqual(['a', 'c']));
});
