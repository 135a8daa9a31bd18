/** The launchpad (the company's apps) as a separate page. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { isRequestError } from '~/foundation/server/rest/errors';
import { safeUnmount } from '~/foundation/state/dom/mount';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { Page } from '../page';
import type { Header, HeaderButton } from '../shell/header/Header';
import { BasicPage } from './BasicPage';
import { createPageHeader } from './createPageHeader';
import { LAUNCHPAD_ID, loadLaunchpadApps, renderLaunchpad } from './launchpad/launchpadApps';
import { getMenuButton, getSidebarButton } from './pageButtons';
import './launchpad/launchpadPage.css';

export { isLaunchpadEnabled } from './launchpad/launchpadApps';

/**
 * Shows the launchpad apps below a header, using one shared instance whose elements are built on
 * demand and dropped on disposal. getWidget builds them synchronously and starts fill, which shows
 * a spinner, loads the apps and hands them to renderLaunchpad, or shows an error with a retry.
 * launchpadWrapper also marks the current build: fill compares it with the element it was started
 * for before it renders.
 */
class AppsPage extends BasicPage implements Page {
  headerRef: Header | null = null;
  contentWrapper: HTMLElement | null = null;
  launchpadWrapper: HTMLElement | null = null;

  /** The main content, without the header. */
  get scroller() {
    return this.launchpadWrapper;
  }

  constructor() {
    super({ id: LAUNCHPAD_ID, title: we.i18n.get('launchpad.title') });
  }

  show() {
    return NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    // The element is kept until dispose, so repeated calls neither rebuild the page nor request
    // the apps again.
    if (this.widget) return this.widget;
    this.widget = domUtil.createEl('div', 'page launchpad');
    this.header = this.renderHeader();
    if (App.isMobile) this.widget.prepend(this.header);
    const classes = 'page-content scrolling no-bottom-padding';
    this.contentWrapper = domUtil.createEl('div', classes, null, null, this.widget);
    this.launchpadWrapper = domUtil.createEl('div', 'launchpad-wrapper', null, null, this.contentWrapper);
    // Not awaited, so the page can appear with its spinner; fill handles load and render failures
    // itself.
    void this.fill(this.launchpadWrapper);
    return this.widget;
  }

  renderHeader(): HTMLElement {
    this.headerRef = createPageHeader(this.title, this.getHeaderButtons());
    const header = this.headerRef.getWidget();
    Accessibility.focusHeader(header);
    return header;
  }

  /** Navigating away disposes of the page. */
  onClose() {
    NavigationMgr.goTo(we.getHomeLink());
  }

  dispose() {
    // Has to come before the fields are cleared, because it needs the element that the apps were
    // rendered into.
    safeUnmount(this.launchpadWrapper);
    this.headerRef?.dispose();
    this.widget?.remove();
    this.widget = null;
    this.header = null;
    this.headerRef = null;
    this.contentWrapper = null;
    this.launchpadWrapper = null;
  }

  private async fill(launchpad: HTMLElement) {
    launchpad.replaceChildren();
    new Spinner({ parent: launchpad });
    try {
      const apps = await loadLaunchpadApps();
      // The page may have been closed, or closed and reopened, during the request. Then
      // launchpadWrapper is null or another element, and these apps belong to a page that is gone.
      if (launchpad === this.launchpadWrapper) await renderLaunchpad(apps, launchpad, 'mobile');
    } catch (error) {
      // A failed request is only shown to the user; other errors, such as an exception while
      // rendering, are reported too.
      if (!isRequestError(error)) reportLoadFailure(error);
      launchpad.replaceChildren(createBlankSlate(we.i18n.get('page.error'), () => void this.fill(launchpad)));
    }
  }

  private getHeaderButtons(): (HeaderButton | null)[] {
    if (App.isIOS) return [null, getMenuButton()];
    if (App.isAndroid) return [getSidebarButton()];
    return [{ label: we.i18n.get('back'), action: () => this.onClose() }];
  }
}

export const LaunchpadPage = new AppsPage();
