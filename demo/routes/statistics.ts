/** Counts usage events, and returns the statistics of posts. */
import type { PostStats, UsageEvent } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import { accessDenied, notFound } from '../http/errors';
import { parseFilter } from '../rules/filter';
import { canEditPost, canSeePost } from '../rules/rights';

/**
 * x
 */
export function statisticsRoutes(api: Api) {
  // All other usage events are ignored.
  api.open('POST', '/tracking/event', ({ state, reader, body }) => {
    const { event, properties } = body as Partial<UsageEvent>;
    const post = state.posts.get(String(properties?.article));
    if (!post || !reader.person || !canSeePost(state, reader, post)) return;
    // A share is counted here and then leaves at the next line, so it adds no visit.
    if (event === 'share article') post.shares = (post.shares ?? 0) + 1;
    if (event !== 'show article') return;
    post.visits++;
    // The set keeps each person once: three views by one person add three visits but one visitor.
    post.visitorIDs = [...new Set([...(post.visitorIDs ?? []), reader.person.id])];
  });

  api.user('GET', '/api/branch/analytics/posts/stats', (call): PostStats => {
    const passes = parseFilter(call.query('filter') ?? 'post.id eq ""');
    const post = [...call.state.posts.values()].find(({ id }) =>
      passes(path => (path === 'post.id' ? id : '')),
    );
    if (!post) throw notFound('post');
    if (!canEditPost(call.state, call.reader, post)) throw accessDenied();
    const { visits, visitorIDs = [], shares = 0 } = post;
    return { registeredVisits: visits, registeredVisitors: visitorIDs.length, shares };
  });
}
