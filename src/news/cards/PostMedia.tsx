/** A post's video or, if it has none, its picture. */
import { useContext } from 'react';
import { BigStyledMedia, DetailStyledMedia, SmallStyledMedia } from '~/ui/media/postMedia';
import { PostVideo, PostVideoStyling } from '~/ui/media/video/PostVideo';
import { refusesPictures } from '~/ui/written/pictures';
import type { PostModel } from '../models/PostModel';
import { FeedDisplayOptionsContext } from './FeedDisplayOptionsContext';
import { PostImage, PostImageStyling } from './PostImage';

/**
 * Chooses what represents a post's media: a video with a url comes first, then the picture, then
 * an empty frame if renderDummyIfEmpty is set, and otherwise nothing. If refusesPictures returns
 * true, video and picture are both skipped, as if the post had none. One layout name, derived from
 * isDetail and useBigMedia, selects the styling in each case.
 */
interface PostMediaProps {
  post: PostModel;
  isDetail?: boolean;
  useBigMedia?: boolean;
  /** Gives every post the same height: a placeholder without media, and 16:9 for all pictures. */
  renderDummyIfEmpty?: boolean;
  noCaption?: boolean;
  onPlayVideo?: () => void;
  onStopVideo?: () => void;
}

const frames = { DETAIL: DetailStyledMedia, LARGE: BigStyledMedia, SMALL: SmallStyledMedia };

export function PostMedia({
  post,
  isDetail,
  useBigMedia,
  renderDummyIfEmpty,
  noCaption,
  onPlayVideo,
  onStopVideo,
}: PostMediaProps) {
  const { registerVideo } = useContext(FeedDisplayOptionsContext);
  // The detail view takes precedence over big media. The name must be a key of frames,
  // PostImageStyling and PostVideoStyling alike.
  const layout = isDetail ? 'DETAIL' : useBigMedia ? 'LARGE' : 'SMALL';
  const isRefused = refusesPictures(post.contentType, [
    ...Object.values(post.image ?? {}),
    post.video?.thumbnail,
  ]);
  if (post.video?.url && !isRefused)
    return (
      <PostVideo
        ref={player => {
          // React passes null when it detaches the ref. The callback is a new function on every
          // render, so the same player can be registered repeatedly.
          if (player) registerVideo?.(player);
        }}
        video={post.video}
        styling={PostVideoStyling[layout]}
        onPlayVideo={onPlayVideo}
        onStopVideo={onStopVideo}
      />
    );
  if (post.image && !isRefused)
    return (
      <PostImage
        post={post}
        styling={PostImageStyling[layout]}
        blurfill={renderDummyIfEmpty}
        noCaption={noCaption}
      />
    );
  const Frame = frames[layout];
  return renderDummyIfEmpty ? <Frame className="news-feed-post-media-dummy" /> : null;
}
