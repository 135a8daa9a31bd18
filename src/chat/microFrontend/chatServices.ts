/** Functions of the app that the chat micro-frontend may call. */
import { App } from '~/foundation/app/App';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { UnreadMarker } from '~/foundation/server/records';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { unreadManager } from '~/navigation/menus/unreadManager';
import type { GalleryImage } from '~/ui/media/photoViewer/GalleryImage';
import { GalleryImageList } from '~/ui/media/photoViewer/GalleryImageList';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';

/**
 * Gives the chat access to the app's navigation, links, picture viewer, toolbar and unread
 * markers. None of the functions uses `this`, so each can be passed on singly. The toolbar is
 * looked up on every call, and calls do nothing while there is none.
 */
const getToolbar = () => trovane.ui?.nav?.toolbar;
const loadProfilePage = () => import('~/user/profile/ProfilePage').then(({ ProfilePage }) => ProfilePage);

const toolbarManager = {
  hide: () => getToolbar()?.hide(),
  show: () => getToolbar()?.show(),
  // Rendering and the profile page's toolbar managing are switched in opposite directions. The
  // toolbar changes at once, the page only after its module has loaded.
  disableRendering() {
    getToolbar()?.disableRendering();
    // As second argument, `reportLoadFailure` gets failures of the import, not errors thrown by
    // the call on the page.
    loadProfilePage().then(page => page.enableToolbarManaging(), reportLoadFailure);
  },
  enableRendering() {
    getToolbar()?.enableRendering();
    loadProfilePage().then(page => page.disableToolbarManaging(), reportLoadFailure);
  },
};

export const chatServices = {
  onOpenSidebar: () => NavigationMgr.openSidebar(),
  onOpenMenu: () => NavigationMgr.openMenu(),
  onError: (error: unknown) => console.error(error),

  /** Returns true if the app has handled the link. */
  openLinkFromEvent(event: Event): boolean {
    // The click may have hit an element within the link.
    const path = parseInternalLink((event.target as Element).closest('a'));
    // The result is inverted: a falsy one from `openLink` means that the app has handled the link.
    if (!path) return !openLink({ useDefault: !(App.isIOS && App.isNative) }, event);
    // Otherwise the browser would follow the link in addition to `goTo`.
    event.preventDefault();
    postReferrerMgr.derivePostReferrerFromEvent(event);
    NavigationMgr.goTo(path);
    return true;
  },

  onOpenProfile(userID: string) {
    // Keeps the ID a single path segment: `a/b` becomes `a%2Fb`.
    const path = `/profile/${encodeURIComponent(userID)}`;
    if (we.adminpanel) window.open(location.origin + path, '_blank', 'noopener');
    else NavigationMgr.goTo(path);
  },

  onOpenImage(image: GalleryImage) {
    const list = new GalleryImageList([image]);
    list.show(image.src);
    return list;
  },

  onReadConversation: (marker: UnreadMarker) => unreadManager.discoveredUnreadMarker(marker),
  toolbarManager,
};
