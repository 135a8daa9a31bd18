/**
 * A content page: an editor's text, or an external page in a frame. Some external pages only work in a tab of the phone
 * shell.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Installation } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { getQueryParam } from '~/foundation/state/links/queryParams';
import type { NavigationData } from '~/navigation/page';
import { returnToPlace } from '~/navigation/returnToPlace';
import { BaseProviders } from '~/ui/BaseProviders';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import uiUtil from '~/ui/util/ui';
import type { PullToRefresh } from '~/ui/widgets/pullToRefresh/PullToRefresh';
import { ContentTranslationToggle } from '../ContentTranslationToggle';
import { getContentLang } from '../getContentLang';
import pluginUtil from '../plugins/util';
import { RichText } from '../richText/RichText';
import { type Failure, InstallationPage } from './InstallationPage';
import { createFrame, createTabHint, getTargetURL, openInTab, placeFrameBelowHint } from './outsidePage';
import { isPageSearchOn, PageSearchBar } from './PageSearchBar';
import { getHeaderButtons } from './staticPageHeader';
import './staticPage.css';

/** In ms. Widgets and pictures have their final size by then. */
const HASH_DELAY = 350;

/**
 * `show` renders cached data at once if it is complete, and otherwise loads it through
 * `_refreshContent`. Both ways end in `_renderContent`, which chooses between the tab hint, the
 * frame and the text. The text is a React tree inside `textEl`, and everything around it is plain
 * DOM. After each rendering of the text, `_afterRichTextRender` updates pull-to-refresh and the
 * search bar.
 */
export class StaticPage extends InstallationPage {
  readonly id = 'staticPage';
  pageType?: 'page' | 'embed';
  disablePullToRefresh = false;
  /**
   * Derived from the page type in `show`. If true, a hint that opens the tab takes the place of
   * text or frame.
   */
  requiresNativeView = false;
  searchTerm = '';
  iframe: HTMLIFrameElement | null = null;
  /**
   * Null until the text has been rendered. Once set, a failed reload leaves the visible text
   * alone.
   */
  _richTextRef: RichText | null = null;
  private textEl: HTMLElement | null = null;
  private searchBar: PageSearchBar | null = null;
  /** Anchor to scroll to initially. Cleared after the first rendering. */
  private hash?: string;
  private _pullToRefresh?: PullToRefresh | null;
  private isTextRendered = false;

  show(data?: NavigationData): unknown {
    if (!data?.menuItemID && !data?.installationID) {
      setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
      return;
    }
    this.applyNavigationData(data);
    this.pageType = data.pageType as StaticPage['pageType'];
    this.disablePullToRefresh = this.pageType === 'embed';
    this.searchTerm = getQueryParam('search', data.search || undefined) ?? '';
    // A user who returns to the page is not sent to the anchor again.
    this.hash = returnToPlace.isReturning() ? undefined : data.hash;
    this.requiresNativeView = pluginUtil.requiresNativeView(this.pageType);
    if (this.requiresNativeView) {
      void this._openTab();
      // An overlay ends here: only the tab opens, and no widget is built. A page goes on, so that
      // the hint is visible behind the tab.
      if (!this.renderAsPage) return;
    }

    this.getWidget();
    if (!this.header) this.refreshHeader();
    // `_refreshContent` runs synchronously up to its first `await`, so even an incomplete page has
    // its spinner before it is shown.
    if (this.isComplete) {
      this._renderContent();
      this.reloadCached();
    } else void this._refreshContent();
    const shown = this.renderAsPage ? NavigationMgr.showPage(this) : NavigationMgr.showOverlay(this);
    Accessibility.focusHeader(this.header);
    return shown;
  }

  /** The cached menu contains pages without their content. */
  private get isComplete(): boolean {
    const { installationData: installation } = this;
    // Only installations of the `page` plugin need `contents`. An `embed` is complete as soon as
    // the installation is known.
    return !!installation && (installation.pluginID !== 'page' || !!installation.contents);
  }

  /** A page that was edited here is cached with its text, and a colleague may have changed it since. */
  private reloadCached() {
    const { installationData: cached } = this;
    if (!cached?.contents || linksStore.hasAction(cached, 'original')) return;
    we.api.getInstallation(cached.id).done(latest => {
      // Compared as JSON, so a different key order also counts as a change. That costs one more
      // rendering, nothing else.
      const isCurrent = JSON.stringify(latest?.contents) === JSON.stringify(cached.contents);
      // If the page was closed or refreshed in the meantime, `installationData` is a different
      // object and the late answer is dropped.
      if (latest?.contents && !isCurrent && this.installationData === cached) this.refresh(latest);
    });
  }

  afterShow() {
    if (this.installationData) this.togglePageStates();
  }

  /** Renders the given installation, for example its translation. Without it, the page reloads its own. */
  refresh(installation?: Installation) {
    // An installation with another id must not replace this page's content, so it leads to a
    // reload as well.
    if (!installation?.id || installation.id !== this.installationID) return this._refreshContent();
    // Copied, so that the item object that came from the cached menu is not changed here.
    if (this.menuItemData) this.menuItemData = { ...this.menuItemData, installation };
    this.installationData = installation;
    this.togglePageStates();
    this.refreshHeader();
    if (this.scroller) this._renderContent();
    we.authMgr.updateInstallation(installation);
  }

  refreshOnPull() {
    NavigationMgr.removeURLParameter('search');
    void this._refreshContent();
  }

  async _refreshContent() {
    this.showSpinner();
    // Turns both outcomes into a value: undefined means success. A rejection without an error
    // becomes `{}`, which is still truthy and thus handled as a failure.
    const failure = await this._load().then(
      () => undefined,
      (error?: Failure) => error ?? {},
    );
    this.spinner?.wrapper.remove();
    this.pullToRefresh?.afterLoad();
    // Content from an earlier load stays in place, and the failure is only reported. The slate is
    // for pages that have nothing to show yet.
    if (failure && (this._richTextRef || this.iframe)) return uiUtil.defaultOnError(failure);
    if (failure) return this._onError(failure, false, () => void this._refreshContent());
    // The page was disposed of while it was loading.
    if (!this.widget) return;
    this.togglePageStates();
    this._renderContent();
    // The loaded installation can bring other titles than the cached one, or the first ones if the
    // menu did not know the page.
    this.refreshHeader();
    NavigationMgr.updateTitle(this);
  }

  protected getClasses() {
    const hasSearchBar = App.isMobile && isPageSearchOn() && !this.requiresNativeView;
    return [hasSearchBar && this.pageType !== 'embed' && 'with-on-page-search'];
  }

  protected getHeaderButtons() {
    return getHeaderButtons(this);
  }

  _renderContent() {
    const { menuItemData, installationData } = this;
    // Removes the slate of an earlier failure, so that a successful retry does not leave it above
    // the content.
    this.errorEl?.remove();
    if (this.requiresNativeView) this.renderTabHint();
    else if (!menuItemData || !installationData) return this._onError({}, App.isMobile);
    else if (this.pageType === 'embed') this.renderFrame(installationData);
    else this.renderText(installationData);
    this._addPublicHint();
  }

  private renderTabHint() {
    this.widget?.classList.add('incompatible-iframe');
    const open = () => void this._openTab();
    this.scroller?.replaceChildren(createTabHint(this.installationData, this.title, open));
  }

  private renderFrame(installation: Installation) {
    // An address can name any other installation, such as a link, whose site would get a frame without a sandbox.
    if (installation.pluginID !== 'embed') return this._onError({}, App.isMobile);
    this.widget?.classList.add('iframe', 'fills-window');
    this.content?.classList.remove('scrolling');
    // A reload builds a new frame instead of reusing the old one. The spinner stays until the new
    // frame's `load` event.
    this.iframe?.remove();
    this.showSpinner();
    this.iframe = createFrame(getTargetURL(installation), 'embed', this.headerTitle);
    this.iframe.addEventListener('load', () => this.spinner?.wrapper.remove());
    this.scroller?.append(this.iframe);
  }

  private renderText(installation: Installation) {
    const { scroller, widget } = this;
    if (!scroller || !widget) return;
    // Element and search bar are created on the first rendering and kept for later ones, until
    // `dispose`.
    this.textEl ??= domUtil.createEl('div', 'static-page-text', null, null, scroller);
    if (isPageSearchOn()) this.searchBar ??= new PageSearchBar(widget, this.searchTerm);
    const content = we.i18n.getContent(installation.contents)?.content ?? '';
    // Has to be read before `mount`, after which the ref may already carry the new content. If a
    // reload brings the same text, the widgets in it are refreshed explicitly.
    const isUnchanged = this._richTextRef?.props.content === content;
    const setRef = (richText: RichText | null) => {
      this._richTextRef = richText;
    };
    mount(
      this.textEl,
      <BaseProviders>
        <FullscreenPreviewWrapper>
          <RichText
            ref={setRef}
            isContentPage
            content={content}
            lang={getContentLang(installation.contents)}
            onAfterRender={this._afterRichTextRender}
          />
          <ContentTranslationToggle data={installation} onRefresh={changed => this.refresh(changed)} />
        </FullscreenPreviewWrapper>
      </BaseProviders>,
    );
    if (isUnchanged) this._richTextRef?.refreshWidgets();
    // Lets wide tables scroll horizontally without moving the page.
    if (this.renderAsPage ? App.isMobile : App.isIOS)
      requestAnimationFrame(() => uiUtil.preventSnapSwipeOnTable(this.scroller));
    // Kept in a constant, because the field is cleared before the timeout fires. A later
    // rendering, such as a translation, then does not scroll again.
    const { hash } = this;
    if (hash) setTimeout(() => this.scroller && uiUtil.scrollToElementByHash(hash), HASH_DELAY);
    this.hash = undefined;
  }

  /**
   * An arrow function, so that it keeps `this` when RichText calls it. The flag has to be set
   * first, since `updatePullToRefresh` does nothing without it.
   */
  readonly _afterRichTextRender = () => {
    this.isTextRendered = true;
    this.updatePullToRefresh();
    if (this.scroller) this.searchBar?.start(this.scroller);
  };

  /** Set by the router after the page is shown. */
  get pullToRefresh() {
    return this._pullToRefresh;
  }
  /**
   * The widget may arrive before or after the text is rendered. Both events call the update, so
   * the order does not matter.
   */
  set pullToRefresh(widget) {
    this._pullToRefresh = widget;
    this.updatePullToRefresh();
  }

  /** Enabled only for pages with dynamic widgets, such as news, and for retrying after an error. */
  private updatePullToRefresh() {
    // Until the first text is there, pulling stays as it is, which lets users retry after a failed
    // load.
    if (!this.isTextRendered) return;
    const isDynamic = !!this.scroller?.querySelector('.content-widget-wrapper.dynamic-widget-with-ptr');
    if (isDynamic || this._richTextRef?.isIncomplete) this.pullToRefresh?.enable();
    else this.pullToRefresh?.disable();
  }

  override _addPublicHint() {
    super._addPublicHint();
    // Waits for the next frame, when the hint is part of the page, before placing the iframe below
    // it.
    if (this.iframe) requestAnimationFrame(() => this.recalcEmbedOffset());
  }

  recalcEmbedOffset() {
    placeFrameBelowHint(this.iframe, this.publicHintEl);
  }

  /**
   * Hands over complete data directly, and otherwise a function that loads it first.
   */
  async _openTab() {
    const read = () => {
      // An overlay that only opens a tab never renders a header, so the titles have to be set
      // here.
      this.setTitles();
      if (!this.menuItemData || !this.installationData) throw new Error('Failed to load static page');
      return { installation: this.installationData, title: this.headerTitle };
    };
    try {
      // `read` may throw here synchronously or later in the promise; because of the `await`, both
      // end in the `catch`.
      await openInTab(this.isComplete ? read() : undefined, () => this._load().then(read));
    } catch (error) {
      this._onError(error as Failure);
    }
  }

  override dispose() {
    // Search bar and React tree are taken down while their elements are still there, before the
    // base class removes the widget and clears the fields.
    this.searchBar?.dispose();
    safeUnmount(this.textEl);
    super.dispose();
    // The assignment to `pullToRefresh` goes through its setter. `isTextRendered` is reset before
    // it, so the setter's update returns early.
    Object.assign(this, {
      iframe: null,
      _richTextRef: null,
      textEl: null,
      isTextRendered: false,
      searchBar: null,
      pullToRefresh: null,
    });
  }
}

/** In the public area, the sign-in hint above the page reduces the frame's height. */
function watchMainPage() {
  NavigationMgr.on('onMainPageChange', page => {
    if (App.isPublic && App.isMobile && page instanceof StaticPage) page.recalcEmbedOffset();
  });
}

declare global {
  interface WeUi {
    staticPage?: typeof StaticPage;
  }
}
export default zura.deploy('we.ui.staticPage', () => {
  zura.initialize(watchMainPage);
  return StaticPage;
});
