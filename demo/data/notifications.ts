/** Creates notifications for the initial posts and comments. The newest three of each person are unread. */
import { notifyOfComment, notifyReaders } from '../rules/notifications';
import type { DemoState } from '../state';
import { installationId } from './installations';

/**
 * Applies per person, across posts and comments together.
 */
const UNREAD = 3;
const POSTS_PER_CHANNEL = 15;

/**
 * Works in two passes, and their order matters: first the notifications are created, then the
 * older ones are marked as read. Posts and comments must already be in the state. It changes the
 * given state and returns the same object.
 */
export function addNotifications(state: DemoState): DemoState {
  for (const channel of ['company', 'nord']) {
    const posts = [...state.posts.values()].filter(({ channelID }) => channelID === installationId(channel));
    // The first 15 posts in the order in which the map received them, without sorting by date. The
    // limit comes before the check for publication, so two unpublished posts among the 15 leave 13
    // that notify.
    for (const post of posts.slice(0, POSTS_PER_CHANNEL))
      if (post.published) notifyReaders(state, post, post.published);
  }
  // Unlike the posts, comments are taken from all channels and without a limit.
  for (const comment of state.comments.values()) if (comment.published) notifyOfComment(state, comment);

  const counts = new Map<string, number>();
  // toSorted returns a new array, so the state keeps its order, but the entries are the same
  // objects, and readAt reaches the state. Comparing as text requires timestamps whose
  // alphabetical order is their order in time.
  for (const entry of state.notifications.toSorted((one, other) =>
    other.createdAt.localeCompare(one.createdAt),
  )) {
    // The number of newer notifications this person has. The newest three see 0, 1 and 2 and stay
    // untouched; the fourth sees 3 and is marked as read at its own time of creation. Somebody
    // with three or fewer keeps them all unread.
    const count = counts.get(entry.userID) ?? 0;
    counts.set(entry.userID, count + 1);
    if (count >= UNREAD) entry.readAt = entry.createdAt;
  }
  return state;
}
