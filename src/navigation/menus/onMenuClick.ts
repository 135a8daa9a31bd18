/** The click handler of all menus: sign-out, the channel and group managers, internal and external links. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import uiUtil from '~/ui/util/ui';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { markLinkRead } from './unreadCount';

/** Returns false if the click was handled. */
export function onMenuClick(event: Event): boolean | undefined {
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  // The bell has its own click handler.
  if (!link || link.matches('.notification-bell')) return undefined;
  const { pageId } = link.dataset;
  const has = (name: string) => link.classList.contains(name);

  if (!App.isMobile && pageId === 'logout') {
    event.preventDefault();
    event.stopPropagation();
    signOut(link);
    return false;
  }
  if (has('with-unread-count')) openUnread(link);
  if (!App.isMobile && (pageId === 'channels' || pageId === 'groups')) {
    event.preventDefault();
    openManager(pageId).catch(uiUtil.defaultOnError);
    return false;
  }

  const href = link.getAttribute('href');
  if (has('link-external') || href === '/admin') return openOutside(event, link);
  if (!href) return undefined;
  event.preventDefault();
  if (App.isMobile) markOpening(link);
  NavigationMgr.goTo(href);
  return false;
}

/** On a slow connection the page's code takes seconds to arrive. */
function markOpening({ classList }: Element) {
  const stop = NavigationMgr.on('onNavigationEnd', () => {
    stop();
    classList.remove('opening');
  });
  classList.add('opening');
}

/** If the page is already open, it does not show the new content yet. */
function openUnread(link: Element) {
  markLinkRead(link);
  if (link.getAttribute('href') !== NavigationMgr.pageURL) return;
  uiUtil.scrollToTop(App.isMobile ? NavigationMgr.page?.widget?.querySelector('.scrolling') : null);
  NavigationMgr.refreshTopMostPage();
}

function signOut(link: Element) {
  const spinner = new Spinner({ parent: link });
  we.api.logout('clicked the logout page').fail(error => {
    domUtil.removeEl(spinner.wrapper);
    uiUtil.defaultOnError(error);
  });
}

async function openManager(name: 'channels' | 'groups') {
  if (name === 'channels') (await import('~/news/channels/ChannelManager')).channelManager.show();
  else (await import('~/news/groups/GroupManager')).groupManager.show();
}

function openOutside(event: Event, link: HTMLAnchorElement): boolean {
  // Without an `href` (the URL was rejected as unsafe) the browser would open the current page again.
  if (!link.getAttribute('href')) {
    event.preventDefault();
    return false;
  }
  const { showIosNavbar, enableBasicAuth } = link.dataset;
  const has = (name: string) => link.classList.contains(name);
  return uiUtil.openLink(
    {
      useDefault: !App.isNative || has('default-link-handling'),
      title: '',
      animation: 'slide-bottom',
      iosNavbar: showIosNavbar ? showIosNavbar === 'true' : !has('link-external-simple'),
      basicAuth: enableBasicAuth ? enableBasicAuth === 'true' : undefined,
    },
    event,
  );
}
