/** What the picture grids need of the video and audio players; each is loaded when content holds something to play. */
import { domUtil } from '../../foundation/app/domUtil';
import { replaceVideo } from '../util/ui/images/videoFrames';

interface GridVideoProps {
  video: { url: string; thumbnail?: { url: string } };
  onPlayVideo?: () => void;
}

/** Plays the videos in the box that match the selector when they are chosen. */
export async function attachVideoHandler(box: HTMLElement, selector: string) {
  domUtil.on(box, 'click', selector, (_event, video) =>
    replaceVideo(video as HTMLElement, { autoplay: true }),
  );
}

export const GridVideo = ({ video, onPlayVideo }: GridVideoProps) => (
  // biome-ignore lint/a11y/useMediaCaption: the platform stores no captions for uploaded videos.
  <video
    src={video.url}
    poster={video.thumbnail?.url}
    controls
    playsInline
    preload="none"
    onPlay={onPlayVideo}
  />
);

const audioFormats = ['mp3', 'm4a', 'ogg', 'wav'];

export const isAudioAttachment = (element?: Element | null) =>
  !!element && audioFormats.some(format => element.classList.contains(format));
