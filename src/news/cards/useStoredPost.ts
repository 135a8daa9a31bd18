/** Returns the latest record of a post from the store, so that changes appear in all views. */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { Channel, Post } from '~/foundation/server/records';
import { selectPost } from '~/foundation/state/store/posts';
import type { RootState } from '~/foundation/state/store/store';

/** Some responses do not include the channel; then the one it is listed under is used. */
export function useStoredPost(data: Post, channel: Channel | undefined = data.channel): Post {
  const post = useSelector((state: RootState) => selectPost(state, data.id)) ?? data;
  return useMemo(() => (post.channel || !channel ? post : { ...post, channel }), [post, channel]);
}
