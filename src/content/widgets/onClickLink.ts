/** Links inside widgets: the app's own open in it, on a phone above the page; the others leave it. */
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import uiUtil from '~/ui/util/ui';
import { followAppLink } from '../appLinks';

/** These open viewers or lists with handlers of their own. */
const ownHandling = '.media figure, .media .video, .news-feed-post-link.likes, .grid-gallery';

/** The route rules open a path that ends so as an overlay. */
const asOverlay = (path: string) => path.replace(/\/?(?=[?#]|$)/, '/overlay');

export function _onClickLink(event: Event) {
  const target = event.target as Element;
  if (!target.closest('.content-widget-wrapper') || Accessibility.cancelEventIfPrevented(event)) return;
  if (event.defaultPrevented) return;
  postReferrerMgr.derivePostReferrerFromEvent(event);
  if (target.closest('.news-feed-wrapper') && !target.matches('.read-more.internal-link')) return;
  if (target.closest(ownHandling)) return event.preventDefault();

  const path = uiUtil.parseInternalLink(target.closest('a'));
  if (path) {
    event.preventDefault();
    followAppLink(path, App.isMobile ? asOverlay(path) : path);
  } else uiUtil.openLink({ useDefault: we.native !== 'ios' }, event);
}
