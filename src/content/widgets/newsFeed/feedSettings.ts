/** The settings of a news feed widget, with defaults for missing ones. */
import { toPlainText } from '~/ui/util/text/plainText';
import type { WidgetConfig } from '../ContentWidget';
import { readFeedSource, readSwitch } from '../newsSource/newsSource';

/** Which posts have large media, keyed by the layout names of the settings dialog. */
export const postHighlightingByLayout = { enhanced: 'all', standard: 'first', compact: 'none' } as const;
export type NewsFeedLayout = keyof typeof postHighlightingByLayout;

export const readLayout = (postHighlighting: unknown) =>
  (['enhanced', 'standard'] as const).find(layout => postHighlightingByLayout[layout] === postHighlighting) ??
  'compact';

const readText = (value: unknown) => toPlainText(String(value ?? '')).trim();

/** Older markup has a switch and a text instead of "show-all-link". */
export const readLinkText = (text: unknown, showReadMore: unknown, readMoreText: unknown) =>
  readText(text) || (readSwitch(showReadMore) ? readText(readMoreText) : '');

export const readFeedSettings = (config: WidgetConfig) => ({
  ...readFeedSource(config),
  showChannelNames: readSwitch(config['show-channel-names']),
  postHighlighting: postHighlightingByLayout[readLayout(config['post-highlighting'])],
  endlessScrolling: readSwitch(config['endless-scrolling']),
  linkText: readLinkText(config['show-all-link'], config['show-read-more'], config['read-more-string']),
  blankslateText: readText(config.blankslate),
  errorText: readText(config['error-string']),
});

export type FeedSettings = ReturnType<typeof readFeedSettings>;
