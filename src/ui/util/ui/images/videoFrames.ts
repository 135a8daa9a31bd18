/** Replaces the video placeholders in content with players, and starts them on all platforms. */

import { domUtil } from '~/foundation/app/domUtil';
import NativeBridge from '~/foundation/runtime/NativeBridge';
import { Spinner } from '../../../widgets/spinner/Spinner';
import { parsePlayer, playerRights } from '../../../written/player';

interface ReplaceOptions {
  autoplay?: boolean;
  /** Only replaces video files, not the players of external services. */
  noFrames?: boolean;
}

const compactSpinner = { width: 1, radius: 3, length: 2, lines: 9 };
const fullscreenEvents = [
  'fullscreenchange',
  'mozfullscreenchange',
  'webkitfullscreenchange',
  'msfullscreenchange',
];

export function playVideo(video: HTMLVideoElement) {
  video.autoplay = true;
  // The browser may refuse to start it; the user can then use the controls.
  video.play()?.catch(() => {});
}

/** Adds the URL parameters and attributes with which the provider's player starts by itself. */
export function playVideoIframe(frame: HTMLIFrameElement) {
  const isFrom = (provider: string) => frame.classList.contains(provider);
  const address = frame.getAttribute('src') ?? '';
  let added = address.includes('?') ? '&' : '?';
  frame.setAttribute('sandbox', playerRights);
  if (we.native) {
    added += 'enablejsapi=1&api=1';
    if (we.native === 'ios') {
      frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms');
      if (isFrom('youtube')) added += '&autoplay=1';
      if (isFrom('vimeo')) added += '&title=0';
    }
  } else added += isFrom('wistia') ? 'autoPlay=true' : 'autoplay=1';
  if (isFrom('youtube')) added += '&showinfo=0&rel=0';
  // Otherwise browsers do not let pages of other hosts play before the user clicks inside them.
  frame.setAttribute('allow', 'autoplay');
  frame.setAttribute('src', address + added);
}

/** Allows the phone to rotate while a video is shown full screen. */
export function _handleFullscreenChange(frameDocument: Document) {
  if (frameDocument.fullscreenElement) void NativeBridge.allowAnyOrientation();
  else void NativeBridge.forcePortrait();
}

export function onLoadVideoIframe(frame: HTMLIFrameElement, autoplay?: boolean) {
  if (!we.native) return;
  try {
    const command = frame.classList.contains('youtube')
      ? { event: 'command', func: 'playVideo' }
      : { method: 'play' };
    if (autoplay) frame.contentWindow?.postMessage(JSON.stringify(command), '*');
    const frameDocument = frame.contentDocument;
    if (we.native !== 'android' || !frameDocument) return;
    const style = frameDocument.createElement('style');
    style.textContent = ':focus{outline:0;}';
    frameDocument.head.append(style);
    if (!we.compact) return;
    for (const event of fullscreenEvents)
      frame.contentWindow?.addEventListener(event, () => _handleFullscreenChange(frameDocument));
  } catch {
    // Frames of other origins cannot be accessed.
  }
}

export function replaceVideo(blocker: HTMLElement, { autoplay, noFrames }: ReplaceOptions = {}) {
  const player = blocker.classList.contains('loading')
    ? undefined
    : parsePlayer(blocker.getAttribute('data-html'));
  if (!player) return;
  const replacement = domUtil.createEl('div', 'video replaced');
  const content = domUtil.createEl('div', 'blocker', null, null, replacement);
  content.append(player);
  const frame = content.querySelector('iframe');
  if (frame && !noFrames) return replaceByFrame(blocker, replacement, frame, autoplay);

  const video = content.querySelector('video');
  if (!video) return;
  video.classList.remove('video');
  if (we.mobile) video.preload = 'none';
  blocker.replaceWith(replacement);
  if (autoplay) playVideo(video);
}

/** Shows the placeholder until the frame has loaded. */
function replaceByFrame(
  blocker: HTMLElement,
  replacement: HTMLElement,
  frame: HTMLIFrameElement,
  autoplay?: boolean,
) {
  const spinner = new Spinner({ parent: blocker }, we.compact ? compactSpinner : {});
  blocker.classList.add('loading');
  if (autoplay) playVideoIframe(frame);
  frame.classList.remove('video');
  frame.addEventListener(
    'load',
    () => {
      blocker.remove();
      spinner.hide();
      replacement.style.display = '';
      onLoadVideoIframe(frame, autoplay);
    },
    { once: true },
  );
  replacement.style.display = 'none';
  blocker.before(replacement);
}
