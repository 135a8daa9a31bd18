/** Opens a link of a settings page, according to its "open-…" class or otherwise its URL. */
import { App } from '~/foundation/app/App';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';

/**
 * Sends a click either to the navigation inside the app or to `openLink`. A link marked as
 * internal, or one that is not marked for outside and parses as internal, yields a path and is
 * navigated to; the classes choose the options for the rest.
 */
const tabOptions = { title: '', animation: 'slide-bottom' };

export function onLinkClick(event: MouseEvent) {
  const anchor = (event.target as Element).closest('a');
  const href = anchor?.getAttribute('href');
  // Ignores clicks beside a link, empty addresses and events that were already handled.
  if (!anchor || !href || event.defaultPrevented) return;
  const has = (name: string) => anchor.classList.contains(name);
  const opensOutside = has('open-default') || has('open-native');
  const path = has('open-internal') ? href : !opensOutside && parseInternalLink(anchor);

  if (path) {
    event.preventDefault();
    const forceOverlay = App.isMobile && (has('open-internal') || path.includes('/download'));
    NavigationMgr.goTo(path, forceOverlay ? { forceOverlay } : undefined);
  } else if (has('open-default')) openLink(tabOptions, event);
  else if (has('open-native') || has('open-legal'))
    openLink({ ...tabOptions, useDefault: !App.isNative, iosNavbar: false }, event);
  else openLink({ useDefault: we.native !== 'ios' }, event);
}
