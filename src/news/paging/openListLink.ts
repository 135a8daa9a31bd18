/** Opens a clicked link of a news list: in the app, in a sheet, or externally. */
import { App } from '~/foundation/app/App';
import { warnExternalLink } from '~/foundation/state/links/handleLinkClick';
import { type PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import type { Page } from '~/navigation/page';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';

/** Pictures and videos on cards open in their own viewers. */
const media = '.media figure, .media .video';

/** `useDefault` lets the system open external links. */
export function openListLink(
  page: Page,
  event: Event,
  referrer: PostReferrer,
  useDefault = !(App.isNative && App.isIOS),
) {
  const target = event.target instanceof Element ? event.target : null;
  const link = target?.closest('a');
  // Components and rich text handle their own links.
  if (!link || event.defaultPrevented || link.closest('.rich-text')) return;
  if (NavigationMgr.getPage() !== page || target?.closest(media)) {
    event.preventDefault();
    return;
  }
  if (link.classList.contains('legal-link')) {
    openLink({ animation: 'slide-bottom', useDefault: !App.isNative, iosNavbar: false }, event);
    return;
  }
  const path = parseInternalLink(link);
  if (!path && !warnExternalLink(link)) {
    openLink({ useDefault }, event);
    return;
  }
  event.preventDefault();
  if (!path) return;
  if (link.classList.contains('post-link')) postReferrerMgr.setPostReferrer(referrer);
  NavigationMgr.goTo(path);
}
