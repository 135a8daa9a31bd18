/** The older view of the news stage: a carousel of pictures with the posts' titles. It loads the posts itself. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { onRetry } from '~/foundation/runtime/retryLoads';
import type { Channel, Post } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { Carousel } from '../carousel/Carousel';
import {
  hasSource,
  isDashboard,
  loadSourcePosts,
  markSourceRead,
  type SourcePosts,
} from '../newsSource/newsSource';
import { renderSlide } from './renderSlide';
import type { StageSettings } from './stageSettings';
import './classicStage.css';

/**
 * The owner creates it, inserts its element and calls load(), which can be repeated to refresh.
 * Each load ends with slides, with a message in their place, or with the previous slides left as
 * they were. The owner learns through onChange whether there are slides, and has to call dispose()
 * at the end.
 */
export class ClassicStage {
  readonly element: HTMLElement;
  /**
   * Created once and reused. Its element is taken out while a message is shown and put back with
   * the next slides.
   */
  private readonly carousel: Carousel;
  /** The markup of the slides. */
  private shown = '';
  /**
   * Set from the first failed load until a load succeeds or the stage is disposed.
   */
  private stopRetrying?: () => void;
  private isLoading = false;
  /**
   * Requests are not cancelled on disposal; their results are dropped when they arrive.
   */
  private isDisposed = false;

  constructor(
    private readonly settings: StageSettings,
    private readonly onChange: (hasSlides: boolean) => void,
  ) {
    const classes = classNames(
      'news-stage-widget loading',
      settings.showDots && 'with-dots',
      !!App.getWhitelabelOption('velmarkAdjustments') && 'classic-ratio',
      settings.showChannelNames && 'with-channel-name',
      settings.isDesign2 && 'design-2',
    );
    this.element = domUtil.createEl('div', classes, null, { 'aria-live': 'off', role: 'marquee' });
    this.carousel = new Carousel({
      previousLabel: we.i18n.get('startpage.widget.NewsStage.prev'),
      nextLabel: we.i18n.get('startpage.widget.NewsStage.next'),
      showArrows: settings.showArrows,
      showDots: settings.showDots,
      loop: true,
      autoplayDelay: settings.autoplay ? settings.speed : undefined,
      onDrag: isDragging => this.element.classList.toggle('no-click', isDragging),
    });
  }

  /** Keeps the current slides until the response arrives, and if the request fails. */
  async load() {
    const { settings, element } = this;
    // A call during a running request is dropped, not queued, so an older response cannot
    // overwrite a newer one.
    if (this.isLoading) return;
    if (!hasSource(settings))
      return this.renderBlankSlate(
        settings.errorText || we.i18n.get('startpage.widget.NewsStage.config-error'),
      );

    this.isLoading = true;
    const spinner = new Spinner({ parent: element });
    try {
      const response = await loadSourcePosts(settings);
      // Without this check a late response would fill a disposed carousel and mark posts as read
      // that nobody saw. The finally block still runs.
      if (this.isDisposed) return;
      this.stopRetrying?.();
      this.stopRetrying = undefined;
      this.renderSlides(this.getPosts(response));
      // Comes after rendering: if that throws, the catch block takes over and the source stays
      // unread.
      markSourceRead(settings, response.record);
    } catch {
      if (this.isDisposed) return;
      // Repeated failures keep the first registration, so one retry does not start several loads.
      this.stopRetrying ??= onRetry(() => this.load());
      // Slides from an earlier load are worth more than an error message, so they stay.
      if (this.shown) return;
      this.renderBlankSlate(we.i18n.get('startpage.widget.NewsStage.load-error'), () => void this.load());
    } finally {
      this.isLoading = false;
      spinner.wrapper.remove();
    }
  }

  dispose() {
    this.isDisposed = true;
    this.stopRetrying?.();
    this.carousel.dispose();
  }

  /** Adds to each post the channel it is listed under. */
  private getPosts({ record, page }: SourcePosts): Post[] {
    const entries = page.data ?? [];
    const withChannel = (posts: Post[], channel: Channel) => posts.map(post => ({ ...post, channel }));
    if (this.settings.channelId) return withChannel(entries as Post[], record);
    // Posts in the feed of a news page are used with the channel they came with.
    if (!isDashboard(this.settings)) return entries as Post[];
    return (entries as Channel[])
      .filter(channel => channel.contentType !== 'updates')
      .flatMap(channel => withChannel(channel.articles?.data ?? [], channel));
  }

  private renderSlides(posts: Post[]) {
    // renderSlide returns undefined for posts it cannot show, and the empty array makes flatMap
    // skip them. Three posts with one update among them give two slides.
    const slides = posts.flatMap(post => renderSlide(post, this.settings.showChannelNames) ?? []);
    // Posts that all turned out to be unsuitable get a different message than a source without
    // posts.
    if (!slides.length)
      return this.renderBlankSlate(
        posts.length ? we.i18n.get('startpage.widget.NewsStage.posts-error') : this.settings.blankslateText,
      );
    const markup = slides.map(({ outerHTML }) => outerHTML).join('');
    // A refresh without changes leaves the carousel alone, so the reader's position and a running
    // transition are not disturbed.
    if (markup === this.shown) return;
    const { currentSlide } = this.carousel;
    // Looks up the post the reader is on in the new list. If post 1 is current and the list is now
    // 2, 1, the start is 1; if the post is gone it is -1.
    const start = slides.findIndex(({ dataset }) => dataset.postId === currentSlide?.dataset.postId);
    this.shown = markup;
    this.element.classList.remove('loading', 'no-data');
    // There is no current slide on the first rendering or after a message has emptied the
    // carousel. In both cases its element has to replace what is in the stage.
    if (!currentSlide) this.element.replaceChildren(this.carousel.element);
    this.onChange(true);
    this.carousel.setSlides(slides, start);
  }

  private renderBlankSlate(text: string, retry?: () => void) {
    // Has to be cleared with the slides. Otherwise the same posts, loaded again after a message,
    // would count as unchanged and the message would stay.
    this.shown = '';
    this.carousel.setSlides([]);
    this.element.classList.remove('loading');
    this.element.classList.add('no-data');
    this.element.replaceChildren(createBlankSlate(text, retry));
    this.onChange(false);
  }
}
