/** Shows a spinner in an element while the media server generates its image. */
import { preloadImg } from '~/ui/util/ui/images';
import { Spinner } from '~/ui/widgets/spinner/Spinner';

/** Resolves when the image has loaded or failed. */
export async function showSpinnerUntilLoaded(element: HTMLElement, url: string | undefined, delay = 0) {
  const spinner = new Spinner({ parent: element });
  element.classList.add('loading');
  if (delay) await new Promise(resolve => setTimeout(resolve, delay));
  if (url) await new Promise(resolve => preloadImg(url, resolve));
  spinner.wrapper.remove();
  element.classList.remove('loading');
}
