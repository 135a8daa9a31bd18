/** Loads the pictures of the page again that could not be loaded, and replaces those of people until then. */
import { onRetry } from '~/foundation/runtime/retryLoads';
import { updateStandIn } from '../util/ui/people/pictures';

const isLost = (image: HTMLImageElement) => image.complete && !image.naturalWidth;

export function watchPictures() {
  onRetry(retryPictures);
  for (const image of document.images) if (isLost(image)) updateStandIn(image, false);
  // These events do not bubble.
  document.addEventListener('error', ({ target }) => updateStandIn(target, false), true);
  document.addEventListener('load', ({ target }) => updateStandIn(target, true), true);
}

function retryPictures() {
  for (const image of document.images) {
    const address = image.getAttribute('src');
    // Setting the same address starts a new request.
    if (address && isLost(image)) image.setAttribute('src', address);
  }
  for (const element of document.querySelectorAll<HTMLElement>('[style*="url("]')) retryBackground(element);
}

/** Browsers do not tell whether a background has failed, and do not request it again until the style changes. */
function retryBackground(element: HTMLElement) {
  const { backgroundImage } = element.style;
  const [, address] = /url\("([^"]+)"\)/.exec(backgroundImage) ?? [];
  if (!address || address.startsWith('data:')) return;
  const probe = new Image();
  probe.src = address;
  // Pictures in the page are complete immediately.
  if (probe.complete) return;
  probe.onload = () => {
    if (element.style.backgroundImage !== backgroundImage) return;
    element.style.backgroundImage = 'none';
    void getComputedStyle(element).backgroundImage;
    element.style.backgroundImage = backgroundImage;
  };
}
