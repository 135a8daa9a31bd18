/**
 * The news feed widget: the posts of a news page or channel as cards, either a fixed number or with endless scrolling.
 */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import { onRetry } from '~/foundation/runtime/retryLoads';
import { createAppLink } from '~/ui/util/elements';
import { createRetryButton } from '~/ui/widgets/endlessScrolling/createRetryButton';
import { EndlessScrolling } from '~/ui/widgets/endlessScrolling/EndlessScrolling';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { WidgetConfig, WidgetSurroundings } from '../ContentWidget';
import { NewsWidget, type NewsWidgetValues } from '../newsSource/NewsWidget';
import {
  getSourceLink,
  hasSource,
  isDashboard,
  loadSourceOptions,
  loadSourcePosts,
  markSourceRead,
  readCount,
  readFeedType,
  readLimit,
  readSwitch,
  type SourcePosts,
} from '../newsSource/newsSource';
import { readFeedSettings, readLayout, readLinkText } from './feedSettings';
import type { WidgetFeed } from './WidgetFeed';
import './newsFeed.css';

const NAME = 'trovane.content.widgets.NewsFeed';

/**
 * `_initUI` returns the element at once and `_load` fills it later. Each load fetches one page of
 * posts and hands it to `updateFeed`, which puts the feed into the element and renders. Further
 * pages come through `_load` as well, with the feed's `nextOffset`, while `refresh` starts again
 * from the first page.
 */
export class NewsFeed extends NewsWidget {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'news-feed-wrapper dynamic-widget-with-ptr';
  protected readonly settingKeys = {
    design: 'design',
    endlessScrolling: 'endless-scrolling',
    limit: 'limit',
    feedType: 'feed-type',
    offset: 'offset',
    showChannelNames: 'show-channel-names',
    postHighlighting: 'post-highlighting',
    newspageId: 'newspage-id',
    channelId: 'channel-id',
    hideIfEmpty: 'hide-if-empty',
    showAllLink: 'show-all-link',
  };
  /**
   * Also decides who handles endless scrolling, when the link to the source is shown, and which
   * feed class is loaded.
   */
  readonly USE_NEW_FEED = FlagMgr.has(FeatureFlag.NEWS_FEED_V2);
  /**
   * Must stay above `element`: fields are initialized in order, and `createElement` reads the
   * settings.
   */
  private readonly settings = readFeedSettings(this.config);
  private readonly element = this.createElement();
  private feed?: WidgetFeed;
  /** Only for the older cards; the list of the current cards loads further pages itself. */
  private endlessScrolling?: EndlessScrolling;
  private retryButton?: HTMLElement;
  private stopRetrying?: () => void;
  /**
   * Allows one load at a time, whether started by scrolling, a refresh or a retry.
   */
  private isLoading = false;
  private isDisposed = false;

  constructor(config: WidgetConfig = {}) {
    super(config);
    // Field initializers run as soon as `super` returns, so the settings are ready here.
    if (readSwitch(config['title-all-link']) && hasSource(this.settings))
      config.titleLink = getSourceLink(this.settings);
  }

  /** The style sheet reserves the height of the posts. */
  private createElement() {
    const { limit, postHighlighting } = this.settings;
    // With a limit of 5, the number of large posts is 5 for "all", 1 for "first" and 0 for "none".
    const large = { all: limit, first: 1, none: 0 }[postHighlighting];
    return domUtil.createEl('div', 'news-feed-widget loading', null, {
      style: `--posts: ${limit}; --large-posts: ${large}`,
    });
  }

  protected _initUI() {
    if (this.config.isEditor)
      return this.renderEditorView('news-feed-widget', we.i18n.get('editor.toolbar.widgets.news-feed'));
    void this._load();
    return this.element;
  }

  /**
   * The callbacks read `this.feed` only when called, since it may not exist yet at this point.
   * Until it does, `hasMore` is false. The scroll handler itself is added by `updateFeed` after a
   * page has been rendered.
   */
  registerHandler({ content, scroller }: WidgetSurroundings) {
    if (this.config.isEditor || this.USE_NEW_FEED || !this.settings.endlessScrolling) return;
    this.endlessScrolling = new EndlessScrolling({
      content: content.closest('.page-content') ?? content,
      scroller: scroller ?? content,
      callback: () => void this._load(this.feed?.nextOffset),
      hasMore: () => this.feed?.nextOffset !== undefined,
      getApiCall: () => this.isLoading,
    });
  }

  /**
   * Does nothing while a load is running. `_load` handles failed requests itself, so the class is
   * removed after those too.
   */
  async refresh() {
    if (this.config.isEditor || this.isLoading) return;
    this.element.classList.add('refresh');
    await this._load();
    this.element.classList.remove('refresh');
  }

  dispose() {
    // A request under way cannot be stopped here. The flag makes `_load` drop its result, so no
    // feed is created or drawn after disposal.
    this.isDisposed = true;
    this.stopRetrying?.();
    this.endlessScrolling?._removeScrollHandler();
    this.feed?.dispose();
  }

  /** Loads the page at the offset, by default the first one. */
  private async _load(nextOffset?: number) {
    const { settings } = this;
    if (this.isLoading) return;
    if (!hasSource(settings))
      return this._renderBlankSlate(
        settings.errorText || we.i18n.get('startpage.widget.NewsFeed.config-error'),
      );

    this.isLoading = true;
    // A further page takes the place of the button that asked for it. On a refresh the button
    // stays until `updateFeed` succeeds, so a failed refresh does not take it away.
    if (nextOffset !== undefined) this.retryButton?.remove();
    const spinner = new Spinner({ parent: this.element });
    // The configured offset applies to the first page only. With an offset of 2, the first load
    // starts at 2 and later ones at the feed's `nextOffset`.
    const source = { ...settings, offset: nextOffset ?? settings.offset };
    try {
      // The code of the feed and the posts load in parallel, and a failure of either counts as a
      // failed load.
      const [Feed, response] = await Promise.all([this.loadFeedClass(), loadSourcePosts(source)]);
      if (this.isDisposed) return;
      // Clearing the field lets `showFailure` register again after a later failure; otherwise its
      // `??=` would keep the callback that was already stopped.
      this.stopRetrying?.();
      this.stopRetrying = undefined;
      // The feed is kept across refreshes; a first page replaces its posts.
      this.feed ??= new Feed(settings);
      this.updateFeed(this.feed, response, nextOffset === undefined);
      // Comes after rendering, so that nothing is marked as read if loading or drawing the posts
      // failed.
      markSourceRead(source, response.record);
    } catch {
      if (!this.isDisposed) this.showFailure(nextOffset);
    } finally {
      this.isLoading = false;
      spinner.wrapper.remove();
    }
  }

  /** Loaded posts stay. */
  private showFailure(nextOffset?: number) {
    // Registers once, however many loads fail in a row.
    this.stopRetrying ??= onRetry(() => this.refresh());
    const retry = () => void this._load(nextOffset);
    // The feed is outside the element if no load has succeeded yet or a blank slate has replaced
    // it. There are no posts to keep then, so the message takes up the whole widget.
    if (this.feed?.element.parentElement !== this.element)
      return this._renderBlankSlate(we.i18n.get('startpage.widget.NewsFeed.load-error'), retry);
    // A failed refresh leaves the loaded posts as they are. Only a failed further page gets a
    // button, placed below the posts, that asks for the same offset again.
    if (nextOffset === undefined) return;
    this.retryButton = createRetryButton(retry);
    this.feed?.element.after(this.retryButton);
  }

  /**
   * Dynamic imports, so that only the code of the chosen generation is loaded.
   */
  private async loadFeedClass() {
    return this.USE_NEW_FEED
      ? (await import('~/news/feedWidget/ListFeed')).ListFeed
      : (await import('~/news/feedWidget/RendererFeed')).RendererFeed;
  }

  private updateFeed(feed: WidgetFeed, response: SourcePosts, isFirstPage: boolean) {
    const { element, settings } = this;
    // Only an empty first page means that there are no posts; an empty later page is just the end
    // of the list.
    const isEmpty = isFirstPage && !response.page.data?.length;
    if (isEmpty && settings.blankslateText) return this._renderBlankSlate(settings.blankslateText);
    if (isEmpty) this.hideWidget();
    else this.showWidget();

    element.classList.remove('loading');
    this.retryButton?.remove();
    // True on the first load and after a blank slate. The feed has to be inserted before `render`,
    // which expects its element to be in the page.
    if (feed.element.parentElement !== element)
      element.replaceChildren(feed.element, ...this.renderSourceLink(response.record.contentType));
    feed.render(response, isFirstPage);
    // A blank slate removes the handler, so it is added here after each rendered page.
    this.endlessScrolling?.addScrollHandler();
  }

  /**
   * Returns a list so that the caller can spread it, empty if there is no link. Current cards drop
   * the link when scrolling is endless, older ones when the source is a dashboard. Only the older
   * ones pass on the content type of the loaded record.
   */
  private renderSourceLink(contentType?: string): HTMLElement[] {
    const { settings, USE_NEW_FEED } = this;
    if (!settings.linkText || (USE_NEW_FEED ? settings.endlessScrolling : isDashboard(settings))) return [];
    const link = createAppLink(getSourceLink(settings, USE_NEW_FEED ? undefined : contentType), 'read-more');
    link.textContent = settings.linkText;
    return [link];
  }

  /**
   * Takes the feed out of the element without disposing it, so a later successful load can put the
   * same feed back.
   */
  private _renderBlankSlate(text: string, retry?: () => void) {
    this.endlessScrolling?._removeScrollHandler();
    this.element.classList.remove('loading');
    this.element.replaceChildren(createBlankSlate(text, retry));
    this.hideWidget();
  }

  protected override async getDialogValues(values: NewsWidgetValues) {
    const source = await loadSourceOptions(values, {
      page: we.i18n.get('widgets.config.news-feed.source.page.not-available.label'),
      channel: we.i18n.get('widgets.config.news-feed.source.channel.not-available.label'),
    });
    // Markup without the newer link text falls back to the older switch and text. A switch that is
    // on with the text "More" gives the label "More" and turns `showAllPosts` on; without a text
    // the option is off.
    const linkText = readLinkText(
      values.showAllLink,
      values.attributes?.['data-widget-conf-show-read-more'],
      values.attributes?.['data-widget-conf-read-more-string'],
    );
    // Translates stored values into the dialog's terms: "all" becomes the layout "enhanced",
    // "first" becomes "standard", and any other highlighting "compact".
    return {
      ...source,
      scrolling: readSwitch(values.endlessScrolling) ? 'endless' : 'limited',
      postCount: readLimit(values.limit),
      feedType: readFeedType(values.feedType),
      offset: readCount(values.offset, 0),
      showChannelNames: readSwitch(values.showChannelNames),
      showAllPosts: !!linkText,
      showAllPostsLabel: linkText,
      layout: readLayout(values.postHighlighting),
    };
  }
}

zura.setModule(NAME, NewsFeed);
