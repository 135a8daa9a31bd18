/** The latest record of a post, so that a change made in one view shows in every other. */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { Channel, Post } from '~/foundation/server/records';
import { selectPost } from '~/foundation/state/store/posts';
import type { RootState } from '~/foundation/state/store/store';

/** Some responses leave the channel out; the record then keeps the one it was listed under. */
export function useStoredPost(data: Post, channel: Channel | undefined = data.channel): Post {
  const post = useSelector((state: RootState) => selectPost(state, data.id)) ?? data;
  return useMemo(() => (post.channel || !channel ? post : { ...post, channel }), [post, channel]);
}
