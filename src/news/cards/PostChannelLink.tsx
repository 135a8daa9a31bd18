/** Links to the channel of a post. */
import type { PostModel } from '../models/PostModel';

export function PostChannelLink({ post: { channelLink, channelTitle } }: { post: PostModel }) {
  if (!channelLink || !channelTitle) return null;
  return (
    <a className="feed-post-channel-link internal-link" href={channelLink}>
      {channelTitle}
    </a>
  );
}
