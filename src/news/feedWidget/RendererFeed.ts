/** Renders the older cards in a news feed widget. */
import type { FeedSettings } from '~/content/widgets/newsFeed/feedSettings';
import type { WidgetFeed } from '~/content/widgets/newsFeed/WidgetFeed';
import type { SourcePosts } from '~/content/widgets/newsSource/newsSource';
import { App } from '~/foundation/app/App';
import type { EntityList, Post } from '~/foundation/server/records';
import { FeedRenderer } from '../feed/renderer/FeedRenderer';

/**
 * Translates widget settings and pages into the form `FeedRenderer` expects. One renderer lives as
 * long as the widget and draws into `element`.
 */
export class RendererFeed implements WidgetFeed {
  readonly element = document.createElement('div');
  private readonly renderer: FeedRenderer;

  constructor(private readonly settings: FeedSettings) {
    const { feedType, postHighlighting } = settings;
    const isDashboard = feedType === 'dashboard';
    // `postHighlighting` sets at most one of the two enlarging options. Small picture posts are
    // limited to dashboards on wider screens, and are ruled out when all posts are enlarged.
    this.renderer = new FeedRenderer({
      parent: this.element,
      type: feedType,
      useChannelHeadlines: isDashboard,
      useArchiveLink: isDashboard,
      usePostCount: isDashboard,
      useFirstPostEnlarging: postHighlighting === 'first',
      useGeneralPostEnlarging: postHighlighting === 'all',
      allowSmallPicturePosts: isDashboard && !App.isCompact && postHighlighting !== 'all',
      perPostChannelLinks: settings.showChannelNames,
      noInteractions: App.isPublic,
      noAuthor: App.isPublic,
      postsWithChannel: !!settings.channelId,
      listenForPostsChanges: true,
      useSynchronousRendering: !App.isPublic,
    });
  }

  /** Undefined for a dashboard, which has only one page. */
  get nextOffset() {
    const { renderer } = this;
    return renderer.type === 'posts' && renderer.hasMore() ? renderer.getOffset() : undefined;
  }

  render({ record, page }: SourcePosts, isFirstPage: boolean) {
    const { renderer, settings } = this;
    // The posts of a single channel are wrapped as a list with one entry: 20 posts become the
    // `articles` of one channel, with a total of 1. An empty page is passed on as it is.
    const list =
      settings.channelId && page.data?.length
        ? { data: [{ ...record, articles: page as EntityList<Post> }], total: 1 }
        : page;
    // Without endless scrolling the first page counts as the whole list, so `replace` keeps none
    // of the earlier posts below it. Later pages are added by `render`.
    if (isFirstPage) renderer.replace(list, settings.offset, !settings.endlessScrolling);
    else renderer.render(list);
  }

  dispose() {
    this.renderer.dispose();
  }
}
