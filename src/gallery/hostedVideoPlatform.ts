/** A fake of the external platform that hosts videos. It plays the same demo video for every id. */
import type { PlatformPlayer, VideoPlatform } from '~/ui/media/video/MovingImage';

declare global {
  var VideoPlayer: VideoPlatform | undefined;
}

/**
 * Has to run before a player is requested through the global. Each `addPlayer` call creates a
 * separate video element, and the returned player controls that element alone.
 */
export function installHostedVideoPlatform(videoUrl: string) {
  globalThis.VideoPlayer = {
    async addPlayer(containerId) {
      const video = document.createElement('video');
      video.src = videoUrl;
      video.controls = true;
      video.style.cssText = 'width: 100%; height: 100%';
      const container = document.getElementById(containerId);
      // If no element has this ID, the video stays outside the document, but the caller still
      // receives a working player object.
      container?.append(video);
      const player: PlatformPlayer = {
        on: (event, handler) => video.addEventListener(event, handler),
        play: () => video.play(),
        pause: () => video.pause(),
        stop: () => video.pause(),
        // Sets an absolute position: `forward(30)` goes to second 30, wherever playback was
        // before.
        forward: seconds => {
          video.currentTime = Number(seconds);
        },
        setVolume: volume => {
          video.volume = Number(volume);
        },
        togglemute: () => {
          video.muted = !video.muted;
        },
        setPlaybackRate: rate => {
          video.playbackRate = Number(rate);
        },
        setLoop: loop => {
          video.loop = !!loop;
        },
        getDuration: () => video.duration,
        getCurrentTime: () => video.currentTime,
        // `end(0)` throws when nothing is buffered, hence the check. Only the first buffered range
        // counts, even if seeking has created more.
        getBufferedTime: () => (video.buffered.length ? video.buffered.end(0) : 0),
      };
      return player;
    },
  };
}
