/** Reports that somebody reads a post, from where they came, and at which place of the feed they found it. */
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import type { ShownPost } from './shownPost';

export function trackVisit({ id, channel }: ShownPost) {
  const source = postReferrerMgr.postReferrer;
  const sorting = source === PostReferrer.FEED ? getPlaceInFeed(id) : null;
  const { trackActivity, EVENTS } = ActivityTracker;
  trackActivity(EVENTS.SHOW_ARTICLE, { article: id, channel: channel?.id, sorting, source });
}

/** The first one is 1. */
function getPlaceInFeed(id: string): number | null {
  const cards = [
    ...document.querySelectorAll<HTMLElement>('.feed :is(.feed-post, .news-feed-post)[data-post-id]'),
  ];
  return cards.findIndex(({ dataset }) => dataset.postId === id) + 1 || null;
}
