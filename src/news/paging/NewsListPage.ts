/** Base class of news pages and channel archives: header, "new post" button, links and reloading. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { PostReferrer } from '~/foundation/state/links/postReferrer';
import type { NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { EndlessListPage } from '~/navigation/pages/EndlessListPage';
import { closeOverlay, getMenuPageButtons } from '~/navigation/pages/pageButtons';
import type { Header, HeaderButton } from '~/navigation/shell/header/Header';
import { keepHeaderFocus } from '~/navigation/shell/header/keepHeaderFocus';
import { type CreatePostOptions, getCreatePostButton } from '~/ui/util/ui/admin/createPostButton';
import { openListLink } from './openListLink';

/**
 * Holds the page's elements, its header and the "new post" button, while subclasses decide what to
 * show and when to rebuild the header. `createPageElement` comes first, as the header is placed in
 * or beside its widget. A header is then replaced in two steps: `createHeader` notes the focus and
 * discards the old one, and `placeHeader` inserts the new one and gives the focus back. The button
 * arrives later and triggers `updateHeader`, after which `createHeader` includes it.
 */
export abstract class NewsListPage<ListPage> extends EndlessListPage<ListPage> implements Page {
  abstract readonly id: string;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  title?: string;
  headerTitle?: string;
  /** Set only while the page is an overlay. */
  _onClose?: Page['_onClose'];
  _headerRef: Header | null = null;
  _createPostButton: HeaderButton | null = null;
  private restoreFocus?: (header: HTMLElement) => void;

  abstract show(data?: NavigationData): unknown;
  protected abstract get isShownAsOverlay(): boolean;
  protected abstract updateHeader(): void;

  refreshOnPull(byUser?: boolean) {
    this._loadFeed(true);
    if (byUser) we.api.discover().done(answer => we.checkPublicArea(answer));
  }

  protected goHome() {
    setTimeout(() => NavigationMgr.goTo(we.getHomeLink()), 10);
  }

  protected offerClosing() {
    // Decided anew on each call, so a page that is no longer an overlay loses its close handler.
    this._onClose = this.isShownAsOverlay
      ? (event, options) => closeOverlay(this, event, options)
      : undefined;
  }

  protected createPageElement(classNames: string, referrer: PostReferrer, useDefaultLinks?: boolean) {
    this.widget = domUtil.createEl('div', classNames);
    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, this.widget);
    // If `useDefaultLinks` is left out, the undefined value lets `openListLink` apply its own
    // default, which is false only in the native iOS app.
    domUtil.on(this.content, 'click', 'a', event => openListLink(this, event, referrer, useDefaultLinks));
  }

  /** Reloads the first page, on touch devices with the pull-to-refresh indicator. */
  protected reload() {
    if (this.pullToRefresh) this.pullToRefresh.load();
    else this._loadFeed(true);
  }

  protected createHeader(firstButton?: HeaderButton): HTMLElement {
    // Must run before the old header is removed, since removing an element also takes the focus
    // from it.
    this.restoreFocus = keepHeaderFocus(this.header);
    this.removeHeader();
    const asOverlay = this.isShownAsOverlay;
    this._headerRef = createPageHeader(
      this.headerTitle,
      [...(firstButton ? [firstButton] : []), ...this.getHeaderButtons()],
      asOverlay,
    );
    this.header = this._headerRef.getWidget();
    return this.header;
  }

  protected placeHeader(header: HTMLElement) {
    if (this.isShownAsOverlay) this.widget?.setAttribute('aria-label', this.headerTitle ?? '');
    if (App.isMobile) this.widget?.prepend(header);
    else NavigationMgr.updatePageHeader(this);
    Accessibility.focusHeader(header);
    // Comes after the general focusing of the header, so that focus kept from the old header has
    // the last word.
    this.restoreFocus?.(header);
  }

  protected removeHeader() {
    this._headerRef?.dispose();
    this.header?.remove();
    this._headerRef = null;
    this.header = null;
  }

  /** Adds the "new post" button once it is known whether the user may write here. */
  protected loadCreatePostButton(options: CreatePostOptions) {
    const take = (button: HeaderButton | null = null) => {
      // Only going from no button to no button leaves the header alone. A button that appears, is
      // replaced or disappears needs a rebuild.
      const hasChanged = !!button || !!this._createPostButton;
      this._createPostButton = button;
      // The answer may come when the page has no elements, and then the button is only stored for
      // the next header.
      if (hasChanged && this.widget && this.content) this.updateHeader();
    };
    getCreatePostButton(options)
      .done(take)
      .fail(() => take());
  }

  private getHeaderButtons(): (HeaderButton | null)[] {
    const buttons: (HeaderButton | null)[] = App.isMobile ? getMenuPageButtons() : [null];
    // An overlay gets a close action in place of the menu buttons. It looks up `_onClose` when
    // clicked, so it follows later changes of the handler.
    return [
      ...(this.isShownAsOverlay ? [{ action: (event: Event) => this._onClose?.(event) }] : buttons),
      ...(this._createPostButton ? [this._createPostButton] : []),
    ];
  }
}
