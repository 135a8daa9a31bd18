/** Handles clicks on links and images inside messages. */
import { App } from '~/foundation/app/App';
import { escapeText } from '~/foundation/app/markup';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';

export const IMAGE_SELECTOR = '.type-image img';

export function openMessageLink(event: Event, link: Element) {
  const path = parseInternalLink(link);
  // Other links are left to openLink, which also gets the event; the default action is prevented
  // here only for internal ones.
  if (!path) return void openLink({ useDefault: we.native !== 'ios' }, event);
  event.preventDefault();
  // Puts "/overlay" before the query, the hash or the end, and replaces a slash there:
  // "/chat/?a=1" becomes "/chat/overlay?a=1".
  NavigationMgr.goTo(App.isMobile ? path.replace(/\/?(?=[?#]|$)/, '/overlay') : path);
}

/** Shows all images of the conversation, starting at the chosen one. */
export function openImageGallery(area: Element, chosen: Element) {
  // An image inside a link leaves the click to that link, and one that is still loading has no
  // natural size yet.
  if (chosen.closest('a[href]') || chosen.classList.contains('loading')) return;
  const images = [...area.querySelectorAll<HTMLImageElement>(IMAGE_SELECTOR)];
  // The full URL and size come from the data attributes that renderImage sets. Without a stored
  // size, Number gives NaN and the natural size is used.
  const items = images.map(({ dataset, src, title, naturalWidth, naturalHeight }) => ({
    src: dataset.fullUrl ?? src,
    msrc: src,
    w: Number(dataset.fullWidth) || naturalWidth,
    h: Number(dataset.fullHeight) || naturalHeight,
    title: escapeText(title),
  }));
  void NativeBridge.openGallery(items, images.indexOf(chosen as HTMLImageElement));
}
