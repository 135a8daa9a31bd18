/** The user's bookmarked posts, latest bookmark first. The list reloads whenever a post changes. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { ApiCall, ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { BookmarkEntry, EntityList } from '~/foundation/server/records';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import { EndlessListPage } from '~/navigation/pages/EndlessListPage';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import { keepPlace } from '~/ui/util/keepPlace';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { parseInternalLink } from '~/ui/util/ui/links';
import { getPersonalPageButtons } from '../personalPageButtons';
import { ContentListRenderer } from './ContentListRenderer';

/**
 * Built on first use and then kept: showing it again empties the list and loads it anew, but
 * reuses the elements. The renderer exists exactly as long as the widget, so its absence marks a
 * page that is not built or is fully disposed.
 */
export class BookmarksPage extends EndlessListPage<EntityList<BookmarkEntry>> implements Page {
  readonly id = 'bookmarks';
  readonly title = we.i18n.get('bookmarks.title');
  readonly headerTitle = this.title;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  isOverlay = false;
  private renderer: ContentListRenderer | null = null;
  private headerRef: Header | null = null;

  /**
   * The mode is set first, because _initUI reads it for the class name and the header. A kept
   * widget is reset before loading, so that a request from the last visit cannot add to the new
   * list.
   */
  show(data?: NavigationData): unknown {
    this.isOverlay = App.isMobile && !data?.asPage;
    if (this.widget) this.dispose(true);
    this.getWidget();
    this._loadFeed();
    return this.isOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  /**
   * An arrow function in a field, so that on and off get the same reference. It takes no
   * parameters, so whatever the event passes cannot end up as isFirst.
   */
  readonly refresh = () => this._loadFeed(true);

  refreshOnPull() {
    this.refresh();
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.isOverlay) closeOverlay(this, event, options);
  }

  /**
   * With keepWidget, the listener for changed posts stays registered, since _initUI does not run
   * again for a kept widget. A full disposal clears all references, and the next getWidget builds
   * everything anew.
   */
  dispose(keepWidget = false) {
    this.abortRequests();
    this._removeScrollHandler();
    this.renderer?.empty();
    if (keepWidget) return;
    we.cacheMgr.off('postsChanged', this.refresh);
    this.renderer?.dispose();
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = this.header = this.content = this.scroller = this.renderer = this.headerRef = null;
  }

  _initUI(): HTMLElement {
    const { isOverlay, title } = this;
    const widget = domUtil.createEl('div', isOverlay ? 'page bookmarks slide-bottom' : 'page bookmarks');
    const buttons = App.isMobile ? getPersonalPageButtons(isOverlay, event => this._onClose(event)) : [null];
    this.headerRef = createPageHeader(title, buttons, isOverlay);
    this.header = this.headerRef.getWidget();
    // On desktops the header is not part of the widget. The page itself is handed over, so
    // this.header must be set before.
    if (App.isMobile) widget.append(this.header);
    else NavigationMgr.updatePageHeader(this);

    this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.scroller = domUtil.createEl('div', 'scroller', null, null, this.content);
    // Handled on the container, so entries rendered later are covered without listeners of their
    // own.
    this.scroller.addEventListener('click', openEntry);
    this.scroller.addEventListener('keydown', event => event.key === 'Enter' && openEntry(event));
    this.renderer = new ContentListRenderer({
      type: 'posts',
      parent: this.scroller,
      blankslate: we.i18n.get('bookmarks.blankslate'),
      showCategoryHeadline: false,
      useSynchronousRendering: true,
    });
    we.cacheMgr.on('postsChanged', this.refresh);
    return widget;
  }

  /**
   * A changed post or a retry can still ask for a load when there is no renderer to fill.
   */
  override _loadFeed(isFirst = false) {
    if (this.renderer) super._loadFeed(isFirst);
  }

  /**
   * Aborted requests are expected, as dispose causes them. The error with its retry takes the
   * list's place only if nothing is shown; entries already loaded stay.
   */
  _onError(error: ApiError) {
    if (isAborted(error)) return;
    defaultOnError(error);
    if (this.renderer?.isEmpty) this.renderer.showError(() => this._loadFeed());
  }

  protected requestPage(isFirst: boolean): ApiCall<EntityList<BookmarkEntry>> {
    const limit = App.isMobile ? 15 : 25;
    // On phones with 40 entries loaded, a refresh requests max(15, 40) = 40 from offset 0, while
    // scrolling on requests 15 from offset 40.
    const loaded = this.renderer?.getOffset() ?? 0;
    // Reloads the whole list, because a removed bookmark can be anywhere in it.
    return we.api.getBookmarks(
      isFirst ? { limit: Math.max(limit, loaded), offset: 0 } : { limit, offset: loaded },
    );
  }

  protected renderPage(page: EntityList<BookmarkEntry>, isFirst: boolean) {
    const { renderer, scroller } = this;
    // The page may have been disposed before the answer came.
    if (!renderer || !scroller) return;
    if (!isFirst) return renderer.render(page);
    // Emptying and rendering happen inside one callback, so that the reader's place is kept across
    // the swap.
    keepPlace(scroller, () => {
      renderer.empty();
      renderer.render(page);
    });
  }

  protected hasMorePages(): boolean {
    return !!this.renderer?.hasMore();
  }
}

function openEntry(event: Event) {
  const target = event.target instanceof Element ? event.target : null;
  // On touch devices a tap anywhere on an entry counts, not just on a link.
  const link = target?.closest<HTMLElement>(App.isTouchDevice ? 'a, .item' : 'a');
  const path = link && parseInternalLink(link, link.dataset.href);
  // Without an internal path the event is left alone, and the browser follows the link as usual.
  if (!path) return;
  event.preventDefault();
  // Set before navigating, so that it is in place when the post opens.
  postReferrerMgr.setPostReferrer(PostReferrer.BOOKMARKS);
  NavigationMgr.goTo(path);
}

/**
 * Created when the module loads, and the title is translated at that moment, so we.i18n must be
 * ready by then.
 */
export const bookmarksPage = new BookmarksPage();

declare global {
  interface TrovaneUi {
    bookmarks?: BookmarksPage;
  }
}
export default zura.deploy('trovane.ui.bookmarks', () => bookmarksPage);
