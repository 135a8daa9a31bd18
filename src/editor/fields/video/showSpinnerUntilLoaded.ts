/** Marks an element as loading while the media server renders an image for it. */
import { preloadImg } from '~/ui/util/ui/images';
import { Spinner } from '~/ui/widgets/spinner/Spinner';

/** Resolves after the image has loaded or failed. */
export async function showSpinnerUntilLoaded(element: HTMLElement, url: string | undefined, delay = 0) {
  const spinner = new Spinner({ parent: element });
  element.classList.add('loading');
  if (delay) await new Promise(resolve => setTimeout(resolve, delay));
  if (url) await new Promise(resolve => preloadImg(url, resolve));
  spinner.wrapper.remove();
  element.classList.remove('loading');
}
