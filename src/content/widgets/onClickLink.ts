/** Click handler for links in widgets: app links open in the app (as overlays on phones), all others externally. */
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { warnExternalLink } from '~/foundation/state/links/handleLinkClick';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import uiUtil from '~/ui/util/ui';
import { followAppLink } from '../appLinks';

/** Elements with click handlers of their own. */
const ownHandling = '.media figure, .media .video, .news-feed-post-link.likes, .grid-gallery';

/** The route rules open paths with this ending as overlays. */
const asOverlay = (path: string) => path.replace(/\/?(?=[?#]|$)/, '/overlay');

export function _onClickLink(event: Event) {
  const target = event.target as Element;
  if (!target.closest('.content-widget-wrapper') || Accessibility.cancelEventIfPrevented(event)) return;
  if (event.defaultPrevented) return;
  postReferrerMgr.derivePostReferrerFromEvent(event);
  if (target.closest('.news-feed-wrapper') && !target.matches('.read-more.internal-link')) return;
  if (target.closest(ownHandling)) return event.preventDefault();

  const link = target.closest('a');
  const path = uiUtil.parseInternalLink(link);
  if (path) {
    event.preventDefault();
    followAppLink(path, App.isMobile ? asOverlay(path) : path);
  } else if (link && warnExternalLink(link)) event.preventDefault();
  else uiUtil.openLink({ useDefault: we.native !== 'ios' }, event);
}
