/** Loads the posts of a news slider. During a reload the current posts stay visible. */
import { useEffect, useEffectEvent, useState } from 'react';
import { type NewsSliderProps, NewsSourceType } from '~/content/blocks/newsSlider/NewsSliderProps';
import type { Post } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { updatePosts } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { useRetry } from '~/ui/util/useRetry';
import { NewsContentType } from '../models/contentTypes';
import { PostModel } from '../models/PostModel';
import { keepOwnLikes } from '../social/ownLikes';

/**
 * Requests the posts when the slider appears, and again when `props.updated` changes or a retry is
 * asked for. The whole page goes to the store, with the user's newer likes kept, while the hook
 * returns just the articles and pictures. The status is 'loading' only until the first answer, so
 * a reload goes on behind what is visible.
 */
const postType: string[] = [NewsContentType.Articles, NewsContentType.Pictures];
const DEFAULT_LIMIT = 5;

function requestPosts({ sourceID = '', sourceType, feedType, limit, offset }: NewsSliderProps) {
  // A limit of 0 counts as missing and gives 5.
  const query = { limit: limit || DEFAULT_LIMIT, offset: offset || 0 };
  const options = { handleUnreadMarkers: true };
  return sourceType === NewsSourceType.CHANNEL
    ? new NewsApi().getChannelPosts(sourceID, query, options)
    : new NewsApi().getNewsPagePosts(sourceID, feedType, { postType, ...query }, options);
}

export function useSliderPosts(props: NewsSliderProps) {
  const [posts, setPosts] = useState<Post[]>([]);
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const [attempt, setAttempt] = useState(0);
  // Reads the latest props when the effect runs. A changed source alone does not start a request.
  const request = useEffectEvent(() => requestPosts(props));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of the two asks for a reload
  useEffect(() => {
    let isStale = false;
    // Must be taken before the request: a like noted after this moment outranks the response, an
    // earlier one does not.
    const requested = Date.now();
    request().then(
      page => {
        if (isStale) return;
        if (page?.data) {
          store.dispatch(updatePosts(page.data.map(post => keepOwnLikes(post, requested))));
          // Needed because the request for a channel does not restrict the type. Of 5 posts
          // loaded, fewer may remain.
          setPosts(page.data.filter(post => postType.includes(new PostModel(post).contentType ?? '')));
        }
        setStatus('loaded');
      },
      () => isStale || setStatus('failed'),
    );
    return () => {
      isStale = true;
    };
  }, [props.updated, attempt]);

  const retry = () => setAttempt(attempt + 1);
  useRetry(status === 'failed', retry);
  return { posts, status, retry };
}
