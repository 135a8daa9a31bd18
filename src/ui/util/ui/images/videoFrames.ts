/** Turns the video placeholders of content into players, and starts them on every platform. */
import { domUtil } from '~/foundation/app/domUtil';
import NativeBridge from '~/foundation/runtime/NativeBridge';
import { Spinner } from '../../../widgets/spinner/Spinner';
import { parseUserContent } from '../../userContent';
import { sanitize } from '../html';

interface ReplaceOptions {
  autoplay?: boolean;
  /** Only for files: players of outside services are left alone. */
  noFrames?: boolean;
}

const compactSpinner = { width: 1, radius: 3, length: 2, lines: 9 };
const fullscreenEvents = [
  'fullscreenchange',
  'mozfullscreenchange',
  'webkitfullscreenchange',
  'msfullscreenchange',
];

function readMarkup(blocker: Element): string {
  if (blocker.classList.contains('loading')) return '';
  try {
    const markup = decodeURIComponent(blocker.getAttribute('data-html') ?? '');
    return parseUserContent(sanitize(markup, 'basic', { allowIFrame: true })).innerHTML;
  } catch {
    return ''; // The stored markup is no valid encoding.
  }
}

export function playVideo(video: HTMLVideoElement) {
  video.autoplay = true;
  // The browser may refuse to start it; the visible controls remain.
  video.play()?.catch(() => {});
}

/** Any colleague can name any page as a video's player. It can do what players need, but not leave the app for another. */
const playerRights = [
  'allow-scripts allow-same-origin allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation',
  'allow-downloads allow-orientation-lock allow-storage-access-by-user-activation',
].join(' ');

/** Adds what the provider needs to start playing by itself. */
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
  // Without this browsers keep pages of other hosts from playing before somebody clicks inside.
  frame.setAttribute('allow', 'autoplay');
  frame.setAttribute('src', address + added);
}

/** Lets the phone turn while a video fills the screen. */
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
    // Frames of other origins are closed to us.
  }
}

export function replaceVideo(blocker: HTMLElement, { autoplay, noFrames }: ReplaceOptions = {}) {
  const markup = readMarkup(blocker);
  if (!markup) return;
  const replacement = domUtil.createEl('div', 'video replaced');
  const content = domUtil.createEl('div', 'blocker', markup, null, replacement);
  const frame = content.querySelector('iframe');
  if (frame && !noFrames) return replaceByFrame(blocker, replacement, frame, autoplay);

  const video = content.querySelector('video');
  if (!video) return;
  video.classList.remove('video');
  if (we.mobile) video.preload = 'none';
  blocker.replaceWith(replacement);
  if (autoplay) playVideo(video);
}

/** The placeholder stays until the frame has loaded. */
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
