/** The figures in a post's statistics, in display order. */
import type { Post, PostStats } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';

export interface StatisticsEntry {
  icon: string;
  total: number;
  withUsersLink?: boolean;
}

/**
 * The first two figures are always present. A missing optional one means that the feature is off
 * or unavailable for the post, whereas a total of 0 means that it is on but unused.
 */
export type PostStatistics = Record<'views' | 'viewers', StatisticsEntry> &
  Partial<Record<'acknowledges' | 'likes' | 'comments' | 'shares', StatisticsEntry>>;

/**
 * The order of the assignments is the order of the bars, because `renderBarChart` goes through the
 * object's entries. Visits and shares come from `stats`, the other figures from the post itself,
 * and a missing number counts as 0.
 */
export function getStatisticsEntries(post: Post, stats: PostStats): PostStatistics {
  const entries: PostStatistics = {
    views: { icon: IconChar.view, total: stats.registeredVisits ?? 0 },
    viewers: { icon: IconChar.group, total: stats.registeredVisitors ?? 0 },
  };
  if (post.acknowledgingAllowed && post.acknowledgingEnabled)
    entries.acknowledges = {
      icon: IconChar.checkmark,
      total: post.acknowledgements?.total ?? 0,
      withUsersLink: true,
    };
  if (post.likingAllowed && post.likingEnabled)
    entries.likes = { icon: IconChar.happiness, total: post.likes?.total ?? 0, withUsersLink: true };
  if (post.commentingAllowed && post.commentingEnabled)
    entries.comments = { icon: IconChar.discussion, total: post.comments?.total ?? 0 };
  // Being allowed and enabled is not enough here: without a default URL, the shares are left out
  // even if `stats` contains some.
  if (post.sharingAllowed && post.sharingEnabled && post.sharingURLs?.default)
    entries.shares = { icon: IconChar.shareAndroid, total: stats.shares ?? 0 };
  return entries;
}
