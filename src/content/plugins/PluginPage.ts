/** The page of a plugin installation: its front end in a frame or in a tab of the phone shell, or its link. */
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { Installation } from '~/foundation/server/records';
import type { NavigationData } from '~/navigation/page';
import uiUtil from '~/ui/util/ui';
import { type Failure, InstallationPage } from '../pages/InstallationPage';
import { getNavigationButtons } from '../pages/navigationButtons';
import { createFrame, createTabHint, placeFrameBelowHint } from '../pages/outsidePage';
import { getAdminButton, getBackOfficeLink } from './backOffice';
import { createLinkHint, openLinkTarget } from './linkPlugin';
import { PluginCommunicationMgr } from './messages/PluginCommunicationMgr';
import { PluginTab, type PluginTabContent } from './PluginTab';
import pluginUtil from './util';

/**
 * Shows a plugin installation as a frame inside the page, in a separate tab if the plugin requires
 * the native view, or, for a `link` plugin in the native app, by opening its target. `show` makes
 * this choice and renders at once if the menu item's data is there; otherwise `loadContent`
 * fetches it and then corrects the class, header and title. The page owns the frame and the
 * communication manager until `dispose`. The constant is the pause in milliseconds between
 * blanking and reloading the frame.
 */
const RELOAD_DELAY = 10;

export class PluginPage extends InstallationPage {
  readonly id = 'plugin';
  readonly disablePullToRefresh = true;
  /** The plugin id from the path. The installation has its own. */
  pluginID?: string;
  deepLink?: string;
  requiresNativeView = false;
  /**
   * Set only by `createFrame`, so it stays null on pages that show a hint. The communication
   * manager is created earlier and therefore gets a function that reads this field.
   */
  iframe: HTMLIFrameElement | null = null;
  pluginCommunicationMgr: PluginCommunicationMgr | null = null;

  show(data?: NavigationData): unknown {
    // With neither id there is nothing to load, so no page is built and the user is sent to the
    // home page.
    if (!data?.menuItemID && !data?.installationID) {
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return;
    }
    this.applyNavigationData(data);
    const given = data as { pluginID?: string; deepLink?: string; installationData?: Installation };
    this.pluginID = given.pluginID;
    this.deepLink = given.deepLink;
    this.installationData = given.installationData ?? this.installationData;
    const isNativeLink = App.isNative && this.pluginID === 'link';
    // In a browser a link plugin is not native by this first condition. It then renders a hint
    // with the link instead of opening the target.
    this.requiresNativeView = isNativeLink || pluginUtil.requiresNativeView(this.pluginID);

    if (isNativeLink) void this.openLink();
    else {
      this.pluginCommunicationMgr = new PluginCommunicationMgr(this.requiresNativeView, () => this.iframe);
      if (this.requiresNativeView) void this._openTab();
    }
    // An overlay would hold nothing but the hint, so only the tab or link opens. A page is still
    // built, with the hint as its content.
    if (this.requiresNativeView && !this.renderAsPage) return;

    this.getWidget();
    if (!this.header) this.refreshHeader();
    if (this.menuItemData) this._renderContent();
    else void this.loadContent();
    const shown = this.renderAsPage ? NavigationMgr.showPage(this) : NavigationMgr.showOverlay(this);
    Accessibility.focusHeader(this.header);
    return shown;
  }

  afterShow() {
    if (this.installationData) this.togglePageStates();
  }

  /** Reloads the frame. */
  refresh() {
    const { iframe } = this;
    // Pages without a frame, such as those with a hint, have nothing to reload.
    if (!iframe || !this.installationData) return;
    this.togglePageStates();
    // Setting `src` would add history entries.
    iframe.contentWindow?.location.replace('about:blank');
    // The field is read again after the delay, because the page may have been disposed in the
    // meantime. The reload then does nothing.
    setTimeout(() => this.iframe?.contentWindow?.location.replace(this.frontendURL), RELOAD_DELAY);
  }

  private get frontendURL(): string {
    return uiUtil.sanitizeURL(we.api.getPluginLink(this.installationData, 'frontend', this.deepLink)) ?? '';
  }

  private get typeClass(): string {
    // Gives `plugin-generic` until the installation is known. `loadContent` replaces exactly this
    // class, for example by `plugin-shifts`, so the fallback here and the name there must match.
    return `plugin-${this.installationData?.pluginID || 'generic'}`;
  }

  protected getClasses() {
    return ['iframe', this.typeClass];
  }

  protected getHeaderButtons() {
    const adminButton = getAdminButton(this);
    return [...getNavigationButtons(this), ...(adminButton ? [adminButton] : [])];
  }

  private async loadContent() {
    this.showSpinner();
    try {
      // Removes the spinner on success and on failure, before an error is shown. The error gets a
      // callback that runs the whole load again.
      await this._load().finally(() => this.spinner?.wrapper.remove());
    } catch (error) {
      return this._onError((error ?? {}) as Failure, false, () => void this.loadContent());
    }
    // If there is no widget after the wait, there is nothing left to update.
    if (!this.widget) return;
    this.widget.classList.replace('plugin-generic', this.typeClass);
    this.togglePageStates();
    this.refreshHeader();
    this._renderContent();
    NavigationMgr.updateTitle(this);
  }

  _renderContent() {
    const isHint = this.pluginID === 'link' || this.requiresNativeView;
    const content = isHint ? this.createHint() : this.createFrame();
    if (!content) return this._onError({}, App.isMobile);
    this.scroller?.replaceChildren(content);
    if (isHint) this.widget?.classList.replace('iframe', 'incompatible-iframe');
    else {
      this.widget?.classList.add('fills-window');
      this.content?.classList.remove('scrolling');
      // This spinner covers the loading of the frame's document and is removed by the `load`
      // listener from `createFrame`.
      this.showSpinner();
    }
    this._addPublicHint();
  }

  private createHint() {
    const { installationData: installation, title } = this;
    // Without an installation the result is falsy, which `_renderContent` turns into an error.
    if (this.pluginID === 'link') return installation && createLinkHint(installation, title);
    return createTabHint(installation, title, () => void this._openTab());
  }

  private createFrame() {
    // No frame is created without a front end URL. The undefined result makes `_renderContent`
    // show an error.
    if (!this.frontendURL) return undefined;
    // Use the installation's plugin id: a link can contain another one in its path, and would so disable the sandbox.
    const pluginID = this.installationData?.pluginID || this.pluginID;
    this.iframe = createFrame(this.frontendURL, pluginID, this.headerTitle);
    this.iframe.addEventListener('load', () => this.spinner?.wrapper.remove());
    return this.iframe;
  }

  private async openLink() {
    try {
      // The target is part of the installation, so it has to be loaded first if the navigation
      // data did not include it.
      if (!this.installationData) await this._load();
      const { installationData } = this;
      // As a page (not an overlay), the missing target is already reported.
      if (installationData && !openLinkTarget(installationData) && !this.renderAsPage) this._onError({});
    } catch (error) {
      this._onError((error ?? {}) as Failure);
    }
  }

  async _openTab() {
    if (!this.pluginCommunicationMgr) return;
    // Collects the tab's content from the page's current fields, so it must run only when these
    // are filled: at once if the data is known, otherwise after `_load`.
    const read = (): PluginTabContent => {
      this.setTitles();
      return {
        url: this.frontendURL,
        title: this.headerTitle,
        backOfficeLink: getBackOfficeLink(this.installationData),
        basicAuth: this.installationData?.plugin?.supportBasicAuth,
      };
    };
    const load = async () => {
      await this._load();
      if (!this.frontendURL) throw new Error('The plugin has no front end.');
      return read();
    };
    const tab = new PluginTab(this.pluginCommunicationMgr, error => this._onError((error ?? {}) as Failure));
    // With the menu item's data and a front end URL the tab opens directly with the plugin.
    // Otherwise it opens empty and `load` supplies the content, or throws if there is still no
    // URL.
    await tab.open(this.menuItemData && this.frontendURL ? read() : undefined, load);
  }

  override _addPublicHint() {
    super._addPublicHint();
    // The offset depends on the hint's rendered height, which is measured in the next animation
    // frame rather than right after the hint was added.
    if (this.iframe) requestAnimationFrame(() => this.recalcPluginOffset());
  }

  recalcPluginOffset() {
    placeFrameBelowHint(this.iframe, this.publicHintEl);
  }

  /**
   * The manager is disposed while the field still refers to it. Clearing the fields afterwards
   * turns late calls, such as the delayed reload in `refresh` or a click on the tab hint, into
   * no-ops.
   */
  override dispose() {
    this.pluginCommunicationMgr?.dispose();
    super.dispose();
    Object.assign(this, {
      iframe: null,
      pluginCommunicationMgr: null,
      pluginID: undefined,
      deepLink: undefined,
    });
  }
}

/** In the public area, the sign-in hint above the page reduces the frame's height. */
function watchMainPage() {
  NavigationMgr.on('onMainPageChange', page => {
    // The event also reports pages of other types, which have no plugin frame to adjust.
    if (page instanceof PluginPage) page.recalcPluginOffset();
  });
}

declare global {
  interface WeUi {
    plugin?: typeof PluginPage;
  }
}
export default zura.deploy('we.ui.plugin', () => {
  zura.initialize(watchMainPage);
  return PluginPage;
});
