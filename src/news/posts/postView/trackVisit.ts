/** Reports that a post is read, where it was opened from, and its position in the feed. */
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import type { ShownPost } from './shownPost';

export function trackVisit({ id, channel }: ShownPost) {
  const source = postReferrerMgr.postReferrer;
  const sorting = source === PostReferrer.FEED ? getPlaceInFeed(id) : null;
  const { trackActivity, EVENTS } = ActivityTracker;
  trackActivity(EVENTS.SHOW_ARTICLE, { article: id, channel: channel?.id, sorting, source });
}

/** Starts at 1. */
function getPlaceInFeed(id: string): number | null {
  const cards = [
    ...document.querySelectorAll<HTMLElement>('.feed :is(.feed-post, .news-feed-post)[data-post-id]'),
  ];
  return cards.findIndex(({ dataset }) => dataset.postId === id) + 1 || null;
}
