/** Page of a delivered journey post or its preview. Each visit creates a new page object. */
import { App } from '~/foundation/app/App';
import { JourneyApi } from '~/foundation/server/rest/JourneyApi';
import { getQueryParam } from '~/foundation/state/links/queryParams';
import type { NavigationData } from '~/navigation/page';
import { ComponentPage } from '~/navigation/pages/ComponentPage';
import { createPageHeader } from '~/navigation/pages/createPageHeader';
import type { Header } from '~/navigation/shell/header/Header';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { JourneyPost } from './JourneyPost';
import { JourneyPostDetail } from './JourneyPostDetail';

/**
 * Shared by all page objects of this module.
 */
const journeyApi = new JourneyApi();

export class JourneyPostPage extends ComponentPage {
  readonly title = we.i18n.get('journeys.post.title');
  readonly headerTitle = this.title;
  override isOverlay = App.isMobile;
  journeyPostID?: string;
  isPreview = false;
  journeyPost?: JourneyPost;
  header: HTMLElement | null = null;
  content: HTMLElement | null = null;
  private headerRef: Header | null = null;

  constructor() {
    super('journey-post');
  }

  /** Loads the post here, so that the router can drop the page if the user navigates away meanwhile. */
  async beforeShow(data?: NavigationData) {
    this.journeyPostID = data?.postID as string | undefined;
    this.isPreview = !!data?.isPreview;
    await this.load();
  }

  /**
   * Expects `beforeShow` to have finished, so that the post or its absence is known. The header is
   * created before `super.show()` because `initUI` puts it into the widget, and the class is added
   * afterwards because it needs the widget.
   */
  override show(): unknown {
    const { isOverlay, title, journeyPost } = this;
    this.headerRef = createPageHeader(
      title,
      [isOverlay ? { text: we.i18n.get('back'), action: event => this._onClose(event) } : null],
      isOverlay,
    );
    this.header = this.headerRef.getWidget();
    const shown = super.show();
    this.widget?.classList.add(`journey-post-${this.journeyPostID}`);
    // The user cannot do anything about a failed read receipt.
    if (journeyPost && !this.isPreview) journeyApi.trackPostVisit(journeyPost.id).catch(() => {});
    return shown;
  }

  /**
   * May run again through `refresh`. Prepending the same header element moves it, so it is not
   * duplicated.
   */
  override initUI() {
    super.initUI();
    if (this.isOverlay && this.header) this.widget?.prepend(this.header);
  }

  /**
   * Does nothing during `beforeShow`, when there is no widget yet. After a reload from the error
   * view it draws the result.
   */
  refresh() {
    if (this.widget) this.initUI();
  }

  /**
   * Does not reject if the request fails: the post becomes undefined and `render` shows the
   * not-found view, whose button calls this method again. Without an id nothing is requested.
   */
  async load() {
    const { journeyPostID: id, isPreview } = this;
    if (!id) return;
    // A language can be chosen for the preview alone, through the `language` query parameter.
    const request = isPreview
      ? journeyApi.getJourneyPostPreview(id, getQueryParam('language'))
      : journeyApi.getJourneyPost(id);
    this.journeyPost = await request
      .then(record => new JourneyPost(record, isPreview))
      .catch(() => undefined);
    this.refresh();
  }

  render() {
    return (
      <PageContent pluginId="journey-post" trackRenderTime setScrollerRef={this.setScroller}>
        {this.journeyPost ? (
          <JourneyPostDetail post={this.journeyPost} />
        ) : (
          <NotFoundDetail onReloadClick={() => this.load()} />
        )}
      </PageContent>
    );
  }

  /**
   * Releases the page's own header and post before the base class disposes of the rest.
   */
  override dispose() {
    this.headerRef?.dispose();
    this.header?.remove();
    this.content = this.header = this.headerRef = null;
    this.journeyPostID = this.journeyPost = undefined;
    super.dispose();
  }

  /**
   * An arrow function in a field keeps `this` bound to the page when `PageContent` calls it, and
   * stays the same function between renderings.
   */
  private readonly setScroller = (scroller: HTMLElement | null) => {
    this.content = scroller;
  };
}
