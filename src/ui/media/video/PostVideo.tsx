/** The video of a post, in the frame of the card or page that shows it. */
import { createRef, PureComponent, type ReactElement } from 'react';
import type { NavigationEvents } from '~/foundation/app/navigationGlobals';
import type { PostVideo as PostVideoRecord } from '~/foundation/server/records';
import { MediaServerImage } from '../MediaServerImage';
import { BigStyledMedia, DetailStyledMedia, NakedStyledMedia, SmallStyledMedia } from '../postMedia';
import { type VideoState, VideoView } from './VideoView';

/**
 * Wraps a post's video in the frame for its styling and tracks whether the player is open.
 * VideoView reports its state to follow, which keeps it here and passes it down again as active.
 * Closing goes through resetVideo, called by the owner or by stopBehindOverlay when navigation
 * opens an overlay elsewhere.
 */
export const PostVideoStyling = { LARGE: 0, SMALL: 1, DETAIL: 2, NAKED: 3 } as const;
export type PostVideoStyling = (typeof PostVideoStyling)[keyof typeof PostVideoStyling];

interface PostVideoProps {
  video?: Pick<PostVideoRecord, 'url'> & { thumbnail?: { url: string } };
  styling?: PostVideoStyling;
  onPlayVideo?: () => void;
  /** Called when `resetVideo` has closed the player. */
  onStopVideo?: () => void;
}

/**
 * Looked up by the numeric styling, so a new style needs an entry here too.
 */
const frames = {
  [PostVideoStyling.LARGE]: { Frame: BigStyledMedia, className: 'news-feed-post-video' },
  [PostVideoStyling.SMALL]: { Frame: SmallStyledMedia, className: 'news-feed-post-video' },
  [PostVideoStyling.DETAIL]: { Frame: DetailStyledMedia, className: 'news-detail-post-video' },
  [PostVideoStyling.NAKED]: { Frame: NakedStyledMedia, className: undefined },
};

/** Shown behind the player while it loads. */
const getBlurredPreview = (url: string) =>
  MediaServerImage.resizeImage(url, {
    cMode: 'fill',
    width: 10,
    height: 10,
    format: 'jpg',
    adjustToRetina: true,
  });

export class PostVideo extends PureComponent<PostVideoProps, VideoState> {
  override state: VideoState = { active: false };
  /**
   * Lets stopBehindOverlay tell whether the video lies inside the opened overlay.
   */
  private readonly frame = createRef<HTMLElement & HTMLDivElement>();

  override componentDidMount() {
    // The manager is optional. Both on and off get the same function, which off needs to find the
    // listener.
    globalThis.NavigationMgr?.on('onNavigate', this.stopBehindOverlay);
  }

  override componentWillUnmount() {
    globalThis.NavigationMgr?.off('onNavigate', this.stopBehindOverlay);
  }

  /** Closes the player. Call it when the video goes out of sight, for example at the next slide. */
  resetVideo = () => {
    this.setState({ active: false });
    this.props.onStopVideo?.();
  };

  private readonly stopBehindOverlay = ({ page: { widget } }: NavigationEvents['onNavigate']) => {
    const isOverlay = !!widget?.classList.contains('overlay');
    // A video inside the overlay keeps playing, and an inactive one causes no onStopVideo.
    if (this.state.active && isOverlay && !widget?.contains(this.frame.current)) this.resetVideo();
  };

  private readonly follow = ({ active }: VideoState) => {
    // Compared before the state changes, so onPlayVideo is called on the step from inactive to
    // active and not for repeated reports of an active player.
    if (active && !this.state.active) this.props.onPlayVideo?.();
    this.setState({ active });
  };

  /**
   * A field rather than an inline function, so VideoView gets the same reference at each render.
   */
  private readonly renderFrame = (_state: VideoState, video: ReactElement) => {
    // Without a styling, or with an unknown number, the small frame is used.
    const { Frame, className } = frames[this.props.styling ?? PostVideoStyling.SMALL] ?? frames[1];
    return (
      <Frame ref={this.frame} className={className}>
        {video}
      </Frame>
    );
  };

  override render() {
    const { video, styling } = this.props;
    // A post without a video address renders nothing, not even the frame.
    if (!video?.url) return null;
    const { active } = this.state;
    // An empty string stands for no thumbnail, and the blurred version is then not requested while
    // the player is active.
    const thumbnail = video.thumbnail?.url ?? '';
    return (
      <VideoView
        url={video.url}
        thumbnailUrl={active && thumbnail ? getBlurredPreview(thumbnail) : thumbnail}
        active={active}
        small={styling === PostVideoStyling.SMALL}
        stateChangeCallback={this.follow}
        customRenderFunc={this.renderFrame}
      />
    );
  }
}
