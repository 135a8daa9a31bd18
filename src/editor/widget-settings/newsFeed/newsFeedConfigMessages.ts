/** The texts of the news feed dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

/**
 * Maps the wording used as keys in the dialog code to the ids of the translated texts, and builds
 * the translator `t` over that map. The common messages are spread in first, so an entry below
 * with the same key replaces the shared one. An id need not resemble its key: 'Skip posts' leads
 * to an offset id and 'Sorting' to a feed-type id. `as const` keeps each id as a literal type
 * instead of widening it to string.
 */
export const newsFeedConfigMessages = {
  ...commonConfigMessages,
  'News feed widget': 'widgets.config.news-feed.heading',
  'News feed settings': 'widgets.config.news-feed.settings',
  Source: 'widgets.config.news-feed.source',
  'News Page': 'widgets.config.news-feed.source-type.page',
  Channel: 'widgets.config.news-feed.source-type.channel',
  'Search channel...': 'widgets.config.news-feed.source.channel.placeholder',
  'Search news page...': 'widgets.config.news-feed.source.page.placeholder',
  'Type of display': 'widgets.config.news-feed.type-of-display',
  'Infinite scrolling': 'widgets.config.news-feed.type-of-display.infinite',
  'Limit number of posts': 'widgets.config.news-feed.type-of-display.limit',
  'Number of posts': 'widgets.config.news-feed.number-of-posts',
  Advanced: 'widgets.config.news-feed.advanced',
  Sorting: 'widgets.config.news-feed.feed-type',
  'Sorting hint': 'widgets.config.news-feed.feed-type.hint',
  'Sorting hint label': 'widgets.config.news-feed.feed-type.hint.label',
  'Recent News (sorted chronologically)': 'widgets.config.news-feed.feed-type.posts',
  'Top News (sorted by channels)': 'widgets.config.news-feed.feed-type.dashboard',
  'Skip posts': 'widgets.config.news-feed.offset',
  'Skip posts hint': 'widgets.config.news-feed.offset.hint',
  'Skip posts hint label': 'widgets.config.news-feed.offset.hint.label',
  'Show channel names': 'widgets.config.news-feed.show-channel-names',
  'Show all posts': 'widgets.config.news-feed-show-all-posts.label',
  'Link text': 'widgets.config.news-feed-link-text.placeholder',
  'Show all posts label': 'widgets.config.news-feed-link-text.label',
  Layout: 'widgets.config.news-feed.layout',
  'Layout hint': 'widgets.config.news-feed.layout.hint',
  Enhanced: 'widgets.config.news-feed.layout.enhanced',
  Standard: 'widgets.config.news-feed.layout.standard',
  Compact: 'widgets.config.news-feed.layout.compact',
} as const;

/**
 * Bound to this map alone, so one key can have a different text in each dialog: 'Number of posts'
 * leads to a news-feed id here, but to a news-stage id in the news stage's translator.
 */
export const t = createTranslator(newsFeedConfigMessages);
