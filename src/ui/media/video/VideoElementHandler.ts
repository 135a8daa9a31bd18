/** Adds play buttons to the videos of rendered content, including those added later, and plays them in a dialog. */

import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '../../icons/IconChar';
import { createTextEl } from '../../util/elements';
import { environment } from '../../util/ui/environment';
import { onLoadVideoIframe, playVideo, playVideoIframe } from '../../util/ui/images/videoFrames';
import { sanitizeURL } from '../../util/ui/links';
import { Dialog } from '../../widgets/dialog/Dialog';
import { parsePlayer } from '../../written/player';
import { reportVideoFailure } from './reportVideoFailure';
import './video.css';

/**
 * Class names that prepareFrame copies from the video's element to its frame. Other classes are
 * not carried over.
 */
const providers = ['youtube', 'vimeo', 'wistia'];

/**
 * Builds the player in a detached wrapper, so that it can still be changed before the dialog shows
 * it. Without a parsed player it returns null, and open then shows nothing.
 */
function readPlayer(video: HTMLElement): HTMLElement | null {
  const parsed = parsePlayer(video.dataset.html);
  if (!parsed) return null;
  const player = domUtil.createEl('div');
  player.append(parsed);
  // The element's own URL replaces that of the first stored source. If sanitizeURL returns
  // nothing, the source keeps what it had.
  const url = sanitizeURL(video.dataset.url);
  if (url) player.querySelector('source')?.setAttribute('src', url);
  const element = player.querySelector('video');
  element?.setAttribute('controls', 'true');
  element?.setAttribute('controlsList', 'nodownload');
  element?.setAttribute('disablePictureInPicture', 'true');
  return player;
}

function showPlayer(player: HTMLElement, video: HTMLElement) {
  const element = player.querySelector('video');
  const frame = player.querySelector('iframe');
  if (frame) prepareFrame(frame, video);
  const dialog: Dialog = new Dialog(
    {
      type: 'alert',
      ariaLabel: we.i18n.get('rendering.video'),
      cssClass: 'wide video-preview',
      content: player,
      okButtonText: we.i18n.get('close'),
      okButtonClass: 'light',
      autoHide: false,
      nativeUI: false,
    },
    () => dialog.hide(),
  );
  // With two sources, an error of the first is ignored and one of the second closes the dialog.
  const onError = ({ target }: Event) => {
    // The browser tries the next source, if there is one.
    if (!(target as Element).matches('video, source:last-of-type')) return;
    // Removed before hiding, so that one broken video is reported once.
    player.removeEventListener('error', onError, true);
    dialog.hide();
    reportVideoFailure();
  };
  // Error events of media elements do not bubble, so the wrapper can only catch them in the
  // capture phase.
  player.addEventListener('error', onError, true);
  if (element) playVideo(element);
}

/** Call it before the frame is in the page, since changing its URL would load it again. */
function prepareFrame(frame: HTMLIFrameElement, video: HTMLElement) {
  frame.classList.add(...providers.filter(provider => video.classList.contains(provider)));
  // Later navigations inside the frame fire the event again, hence once.
  frame.addEventListener('load', () => onLoadVideoIframe(frame, true), { once: true });
  playVideoIframe(frame);
}

export default class VideoElementHandler {
  private readonly _observer = new MutationObserver(() => this.addPlayButtons());

  constructor(
    private readonly _target: HTMLElement | null | undefined,
    private readonly _selector = '.video:not(.replaced)',
  ) {
    if (!_target) return;
    // The observer reports later changes only, so content that is already there needs this first
    // pass.
    this.addPlayButtons();
    this._observer.observe(_target, { childList: true, subtree: true });
    domUtil.on(_target, 'click', _selector, this.open);
  }

  getSelector() {
    return this._selector;
  }

  getTarget() {
    return this._target;
  }

  dispose() {
    this._observer.disconnect();
    if (this._target) domUtil.off(this._target, this.open);
  }

  private addPlayButtons() {
    // The suffix has to follow each part: ".a,.b" becomes ".a .blocker,.b .blocker".
    const blockers = this._selector.split(',').map(part => `${part} .blocker`);
    for (const blocker of this._target?.querySelectorAll(blockers.join()) ?? []) {
      // Adding a button is itself a change that the observer reports. This check ends the cycle
      // and prevents second buttons.
      if (blocker.querySelector('button')) continue;
      const attributes = { type: 'button', 'aria-label': we.i18n.get('video.play') };
      createTextEl('button', 'play we-icon we-icon-play no-styles', IconChar.play, attributes, blocker);
    }
  }

  /**
   * A field rather than a method call result, so that dispose can pass domUtil.off the same
   * function that was registered.
   */
  private readonly open = (event: Event) => {
    if (environment.embedMode === 'sharepoint') return;
    // The click usually lands on the button inside, while the player's data is on the surrounding
    // element.
    const video = (event.target as Element).closest<HTMLElement>('.video');
    const player = video && readPlayer(video);
    if (player) showPlayer(player, video);
  };
}
