/** Renders the current generation's cards in a news feed widget. The list loads further pages itself. */
import { createRef } from 'react';
import type { FeedSettings } from '~/content/widgets/newsFeed/feedSettings';
import type { WidgetFeed } from '~/content/widgets/newsFeed/WidgetFeed';
import type { SourcePosts } from '~/content/widgets/newsSource/newsSource';
import { App } from '~/foundation/app/App';
import type { Post } from '~/foundation/server/records';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { type FeedListPage, NewsFeedList } from '../feed/NewsFeedList';

/**
 * Mounts the React list on the first `render` and afterwards hands new pages to the mounted
 * instance through its ref. The options are read when mounting; a refresh passes on just the page.
 */
export class ListFeed implements WidgetFeed {
  readonly element = document.createElement('div');
  private readonly list = createRef<NewsFeedList>();

  constructor(private readonly settings: FeedSettings) {}

  render({ record, page: { data, total, links }, requested }: SourcePosts) {
    const { channelId, endlessScrolling, feedType, postHighlighting, showChannelNames } = this.settings;
    // In a feed of one channel, posts that lack a channel get the widget's record as theirs. They
    // are copied for this, which leaves the source's posts unchanged. Without endless scrolling
    // the links are withheld, so the list gets no address for further pages.
    const page: FeedListPage = {
      data: channelId ? (data as Post[])?.map(post => ({ ...post, channel: post.channel ?? record })) : data,
      total,
      links: endlessScrolling ? links : undefined,
    };
    if (this.list.current) return this.list.current.refresh(page, requested);
    // On phones the scrolling element is looked up at this moment, so `element` must already be
    // inside its page.
    mount(
      this.element,
      <NewsFeedList
        ref={this.list}
        {...page}
        scrollEl={App.isMobile ? this.element.closest<HTMLElement>('.page-content') : window}
        options={{
          bigMedia: postHighlighting,
          perPostChannelLinks: showChannelNames,
          channelHeadlines: feedType === 'dashboard',
          showArchiveLink: feedType === 'dashboard',
        }}
      />,
    );
  }

  /**
   * Unmounts the React content but leaves `element` itself where it is.
   */
  dispose() {
    safeUnmount(this.element);
  }
}
