/**
 * `we.ui.widget.PhotoSwipe` opens pictures full screen and connects the viewer to the phone shell, the keyboard and
 * the browser's history. While it is open, it is available as the global `pswp`.
 */
import { App } from '~/foundation/app/App';
import type { NavigationManager } from '~/foundation/app/navigationGlobals';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { GalleryImage, PhotoViewerOptions } from './GalleryImage';
import { PhotoViewer } from './PhotoViewer';

/**
 * Creating a `PhotoSwipe` opens a `PhotoViewer` at once. `show` sets up orientation, status bar,
 * focus and history, and `destroy` puts them back when the viewer reports its end. The global
 * `pswp` also marks that a viewer is open, so a further one cannot open until it is cleared.
 */
const HISTORY_SEGMENT = '/photo-view';

const getNavigation = () => globalThis.NavigationMgr as NavigationManager | undefined;
const canRotate = () => !!we.native && we.compact;

export class PhotoSwipe {
  private focusTrap?: ReturnType<typeof Accessibility.trapFocus>;
  private formerFocus: Element | null = null;

  constructor(items: GalleryImage[] | null | undefined, options: PhotoViewerOptions = {}) {
    // Without pictures, or while a viewer is open, the new object does nothing.
    if (!items?.length || globalThis.pswp) return;
    options.closeOnVerticalDrag ||= we.touch;
    options.showHideAnimationType ||= 'fade';
    options.loop ||= false;
    options.fullscreenEl ||= we.native !== 'android';
    this.show(items, options);
  }

  show(items: GalleryImage[], options: PhotoViewerOptions) {
    const isAccessible = Accessibility.accessibilityModeEnabled;
    // In accessibility mode the app's own focus trap is used, so the package's is turned off to
    // avoid two at once.
    const viewer = new PhotoViewer(items, { ...options, trapFocus: !isAccessible });
    globalThis.pswp = viewer;
    viewer.on('destroy', () => this.destroy());
    // Read before `init`, because the viewer may move the focus when it opens.
    this.formerFocus = document.activeElement;
    viewer.init();

    if (canRotate()) void NativeBridge.allowAnyOrientation().finally(() => this.afterOpen());
    else this.afterOpen();
    if (isAccessible && viewer.element) this.trapFocus(viewer.element);
    const navigation = getNavigation();
    // The query is dropped and a final slash removed: `/content/news/1/` becomes
    // `/content/news/1/photo-view`.
    if (navigation?.useHistory) navigation.goTo(location.pathname.replace(/\/$/, '') + HISTORY_SEGMENT);
  }

  /** Runs whenever the viewer closes, for any reason. */
  destroy() {
    const isAccessible = Accessibility.accessibilityModeEnabled;
    const navigation = getNavigation();
    if (isAccessible) {
      navigation?._ariaShowTopMostOverlay();
      Accessibility.untrapFocus(this.focusTrap);
    }
    globalThis.pswp = undefined;

    const showStatusBar = () => void NativeBridge.setStatusBarVisible(true);
    if (canRotate()) void NativeBridge.forcePortrait().finally(showStatusBar);
    else showStatusBar();

    // If the user went back, the address has already lost the segment, and going back again would
    // leave the page beneath. In other cases the entry added by `show` is still there and is
    // removed here.
    if (navigation?.useHistory && location.pathname.includes(HISTORY_SEGMENT)) {
      navigation._inAppStateChange = 'pending';
      navigation.historyBack();
    }
    // Comes last, when the trap has been released and the overlays beneath are shown again.
    if (isAccessible) Accessibility.attemptFocus(this.formerFocus);
  }

  private afterOpen() {
    void NativeBridge.setStatusBarVisible(false);
    // The viewer may have been closed within these 100 milliseconds, hence the optional call.
    if (App.isAndroid && we.compact) setTimeout(() => globalThis.pswp?.updateSize(), 100);
  }

  private trapFocus(root: HTMLElement) {
    getNavigation()?._ariaHideAllOverlays();
    this.focusTrap = Accessibility.trapFocus(root);
    // The second child is the package's scroll area, which `completeRoot` has made focusable
    // during `init`.
    if (root.children.length > 1) Accessibility.attemptFocus(root.children[1]);
  }
}

declare global {
  /** The photo viewer while it is open. */
  var pswp: PhotoViewer | undefined;
  interface WeUiWidget {
    PhotoSwipe?: typeof PhotoSwipe;
  }
}
zura.deploy('we.ui.widget.PhotoSwipe', () => PhotoSwipe);
