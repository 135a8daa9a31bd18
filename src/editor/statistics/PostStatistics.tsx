/** The statistics of a post: an overlay on mobile devices, a dialog on desktops. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { zura } from '~/foundation/app/zura';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { ApiError } from '~/foundation/server/api';
import { isAborted } from '~/foundation/server/api/ApiError';
import type { Id, Post } from '~/foundation/server/records';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { mount, unmount } from '~/foundation/state/dom/mount';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { createOverlayFrame } from '~/navigation/pages/createOverlayFrame';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import type { Header } from '~/navigation/shell/header/Header';
import { createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { placeLabels, renderBarChart } from './barChart';
import { type ReactionType, StatisticsDetails } from './StatisticsDetails';
import { getStatisticsEntries, type PostStatistics } from './statisticsEntries';
import './statistics.css';

/**
 * One instance serves every post. show() picks the container, getWidget() builds it, and load()
 * fills it through render() or showError(). Since the fields outlive a single display, dispose()
 * must reset them before another container can be built.
 */
class StatisticsPage implements Page {
  readonly id = 'statistics';
  title: Markup | '' = '';
  headerTitle = '';
  /**
   * Holds only the id, marked as short, until load() has fetched the post, unless the cache
   * already has it.
   */
  post: Post | { id: Id; short: true } | null = null;
  asOverlay = false;
  widget: HTMLElement | null = null;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  /**
   * The element whose children load(), render() and showError() replace. In a dialog it is the
   * widget itself.
   */
  scroller: HTMLElement | null = null;
  dialog: Dialog | null = null;
  private headerRef: Header | null = null;
  private request?: AbortController;
  private details?: HTMLElement;
  private chartSize?: ResizeObserver;

  /** The router expects this name. */
  get isOverlay() {
    return this.asOverlay;
  }

  show(data: NavigationData = {}): unknown {
    // The previous dialog may still be open or fading out.
    if (this.dialog) this.dispose();
    const id = String(data.postID ?? '');
    this.post = we.cacheMgr.getPost(id) ?? { id, short: true };
    // Must be set before getWidget(), which reads it to choose between a full page and a bare
    // element for the dialog.
    this.asOverlay = App.isMobile || !!data.forceOverlay;
    this.title = this.headerTitle = we.i18n.get('statistics.title');
    const widget = this.getWidget();
    // Needs the scroller that getWidget() has just set. It is not awaited, so the container opens
    // with the spinner while the requests run, and load() handles their failures itself.
    void this.load(id);
    if (!this.asOverlay) return this.openDialog(widget);
    const shown = NavigationMgr.showOverlay(this);
    Accessibility.focusHeader(this.header);
    return shown;
  }

  getWidget(): HTMLElement {
    // An existing widget is reused until dispose() clears it.
    this.widget ??= this.asOverlay ? this.createPage() : domUtil.createEl('div', 'statistics');
    this.scroller ??= this.widget;
    return this.widget;
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (this.asOverlay) closeOverlay(this, event, options);
  }

  dispose() {
    // Comes first because clear() still needs the scroller and the details, which are reset below.
    this.clear();
    this.dialog?.hide();
    this.widget?.remove();
    this.headerRef?.dispose();
    this.widget = this.header = this.content = this.scroller = null;
    this.headerRef = this.dialog = this.post = null;
  }

  private createPage(): HTMLElement {
    const { widget, ...parts } = createOverlayFrame('statistics', this.title, event => this._onClose(event));
    // The remaining parts of the frame are copied under their own names, so these have to match
    // the fields of this class.
    Object.assign(this, parts);
    return widget;
  }

  private openDialog(content: HTMLElement) {
    const dialog: Dialog = new Dialog({
      type: 'alert',
      headline: this.title,
      content,
      cssClass: 'statistics wide',
      okButtonText: we.i18n.get('statistics.close'),
      okButtonClass: 'light',
      nativeUI: false,
      // A dialog that finishes hiding after show() has opened another one no longer matches, so it
      // cannot dispose of its successor's content.
      onHide: () => dialog === this.dialog && this.dispose(),
    });
    this.dialog = dialog;
  }

  /** Aborts the running request and clears the page. */
  private clear() {
    this.request?.abort();
    this.chartSize?.disconnect();
    // The details are a separately mounted tree, so they are unmounted before their element is
    // dropped from the page.
    if (this.details) unmount(this.details);
    this.scroller?.replaceChildren();
    this.request = this.details = this.chartSize = undefined;
  }

  /**
   * Each call aborts the one before. The signal is kept in a local variable, so an outdated call
   * checks its own state and not that of its successor.
   */
  private async load(id: Id) {
    const { scroller } = this;
    if (!scroller) return;
    this.clear();
    this.request = new AbortController();
    const { signal } = this.request;
    const spinner = new Spinner({ parent: scroller });
    try {
      // A cached post may lack the latest likes and comments.
      const post = await loadPost(id, signal);
      if (!post?.id) return this.showError({});
      this.post = post;
      we.cacheMgr.savePost(post);
      const stats = await new NewsApi().getStats(post.id, signal);
      // The scroller may by now belong to a newer call, whose content an outdated result would
      // overwrite.
      if (signal.aborted) return;
      if (!stats) return this.showError({});
      this.render(scroller, post, getStatisticsEntries(post, stats));
    } catch (error) {
      // An abort is intended and stays silent. Exceptions are converted to an error record, while
      // other rejected values are taken as API errors already.
      if (!signal.aborted)
        this.showError(error instanceof Error ? toErrorRecord(error) : (error as ApiError));
    } finally {
      // Also runs after the early returns above. It has no effect if the spinner has already been
      // replaced together with the other children.
      spinner.wrapper.remove();
    }
  }

  private render(scroller: HTMLElement, post: Post, statistics: PostStatistics) {
    const chart = renderBarChart(statistics);
    this.details = domUtil.createEl('div', 'statistics-details');
    mount(
      this.details,
      <StatisticsDetails
        postId={post.id}
        channelId={post.channelID}
        statistics={statistics}
        onShowUsers={type => showUsers(post.id, type)}
      />,
    );
    scroller.replaceChildren(chart, this.details);
    // The page may not be visible yet, and phones can be rotated.
    this.chartSize = new ResizeObserver(() => placeLabels(chart));
    // Observing also reports the initial size, so the labels are placed without a separate first
    // call.
    this.chartSize.observe(chart);
    // The content now has a different height than the spinner had. An overlay has no dialog to
    // reposition.
    this.dialog?.recalcPos();
  }

  /**
   * An empty object stands for a response without usable data. It shows the same message as a
   * failed request.
   */
  private showError(error: Partial<ApiError>) {
    if (isAborted(error)) return;
    this.scroller?.replaceChildren(createTextEl('div', 'blank-slate', we.i18n.get('statistics.error')));
    defaultOnError(error);
  }
}

/**
 * Wraps the callback-style call in a promise and ties it to the signal. As clear() aborts finished
 * loads too, abortCall() can also receive a call that has already completed.
 */
function loadPost(id: Id, signal: AbortSignal): Promise<Post> {
  const call = we.api.getArticle(id);
  signal.addEventListener('abort', () => we.api.abortCall(call));
  return new Promise((resolve, reject) => call.done(resolve).fail(reject));
}

function showUsers(postID: Id, type: ReactionType) {
  // The user list is loaded on first use. The second argument handles only a failed import, not an
  // error thrown by show().
  import('~/news/posts/UserList').then(({ userList }) => userList.show({ postID, type }), reportLoadFailure);
}

export const postStatistics = new StatisticsPage();

declare global {
  interface WeUi {
    statistics?: StatisticsPage;
  }
}
// Hands out the same instance as the export, so both routes share one open page.
zura.deploy('we.ui.statistics', () => postStatistics);
