/**
 * Short messages at the top of the screen: confirmations and errors. Only one is shown at a time; the next one
 * replaces it.
 */

import type { GrowlMessage, GrowlOptions } from '~/foundation/app/growlStore';
import { setMarkup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { signInOffer } from '~/foundation/server/signInOffer';
import { IconChar } from '../../icons/IconChar';
import { injectIconFont } from '../../icons/iconFont';
import { sanitize } from '../../util/ui/html';
import './growl.css';

/**
 * Builds a message element, shows it in one shared region and removes it after a time that depends
 * on its length. `show` renders the content first, returns early for certain error objects, then
 * removes the message before it and starts the timer. `removeCurrent` is the shared state: it
 * holds the remover of the message on display, so that a new message can end the old one. The
 * times are in milliseconds.
 */
const FADE = 200;
const SHORTEST = 4000;
const LONGEST = 12_000;
const PER_CHARACTER = 70;

const icons: Record<string, string> = {
  success: IconChar.checkmark,
  error: IconChar.attention,
  warning: IconChar.attention,
};

let region: HTMLElement | undefined;
let removeCurrent: ((atOnce?: boolean) => void) | undefined;

/** Screen readers only announce changes in a live region that already exists. */
function getRegion(): HTMLElement {
  // A region that was taken out of the document is replaced by a new one.
  if (region?.isConnected) return region;
  region = document.createElement('div');
  region.className = 'growl-region';
  region.setAttribute('aria-live', 'polite');
  document.body.append(region);
  return region;
}

function renderContent(message: GrowlMessage, type: string): HTMLElement {
  const element = document.createElement('div');
  element.className = `growl ${type}`;
  if (type === 'error') element.setAttribute('role', 'alert');
  const inner = document.createElement('div');
  inner.className = 'growl-inner';
  // `type` may hold several class names; the first one picks the icon, and an unknown one gives no
  // icon.
  const glyph = icons[type.split(' ')[0]];
  if (glyph) {
    const icon = document.createElement('span');
    icon.className = 'we-icon';
    icon.ariaHidden = 'true';
    icon.textContent = glyph;
    inner.append(icon);
  }
  const text = document.createElement('div');
  text.className = 'growl-text';
  setMarkup(text, sanitize(typeof message === 'string' ? message : we.i18n.getErrorMarkup(message)));
  inner.append(text);
  element.append(inner);
  return element;
}

function show(message: GrowlMessage, options: GrowlOptions = {}): HTMLElement {
  const { type = 'error', sticky, hideOnClick = true } = options;
  injectIconFont(document);
  const element = renderContent(message, type);
  if (typeof message === 'object') {
    // The dialog says the same.
    const isOffered = message.type === 'SessionInvalidException' && signInOffer.isOpen;
    // The caller still gets an element, but it is not in the document, and the message on display
    // stays.
    if (isOffered || message.isUnasked) return element;
  }
  removeCurrent?.(true);
  const readingTime = (element.textContent?.length ?? 0) * PER_CHARACTER;
  // 100 characters give 7000 ms; 20 would give 1400 and are raised to 4000, 200 would give 14,000
  // and are cut to 12,000.
  const duration = options.duration ?? Math.min(LONGEST, Math.max(SHORTEST, readingTime));

  let timer: ReturnType<typeof setTimeout> | undefined;
  const remove = (atOnce = false) => {
    clearTimeout(timer);
    if (removeCurrent === remove) removeCurrent = undefined;
    element.classList.add('leaving');
    if (atOnce) element.remove();
    else setTimeout(() => element.remove(), FADE);
  };
  const wait = () => {
    clearTimeout(timer);
    // A message that is fading out can still get "mouseleave"; the comparison keeps it from
    // starting a new timer.
    if (!sticky && removeCurrent === remove) timer = setTimeout(remove, duration);
  };
  removeCurrent = remove;
  // Passing `remove` itself would hand it the event as `atOnce` and skip the fade.
  if (hideOnClick) element.addEventListener('click', () => remove());
  // Not "mouseenter": the message may appear under a resting pointer, for example above the button just clicked.
  element.addEventListener('mousemove', () => clearTimeout(timer));
  element.addEventListener('mouseleave', wait);
  getRegion().append(element);
  wait();
  return element;
}

type GrowlClass = NonNullable<WeUiWidget['Growl']>;

/** A constructor that returns an object works with and without `new`. */
export const Growl = function Growl(message: GrowlMessage, options?: GrowlOptions) {
  return show(message, options);
} as unknown as GrowlClass;

export default zura.deploy('we.ui.widget.Growl', () => Growl);
