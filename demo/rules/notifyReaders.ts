/** The demo sends neither push nor email: a notified reader finds the post in the notification centre. */
import { newId } from '../ids';
import { type DemoState, type StoredPost, stamp } from '../state';
import { isFollowed } from './channels';
import { canSee, isPublished } from './rights';

/**
 * Adds an entry about a published post for each person who follows its channel and can see it,
 * except the author. Nothing happens if the channel is missing or the post is not published at
 * this moment.
 */
export function notifyReaders(state: DemoState, post: StoredPost) {
  const channel = state.installations.get(post.channelID);
  if (!channel || !isPublished(post)) return;
  const now = stamp(state);
  const { title = '' } = post.contents.en_US ?? Object.values(post.contents)[0] ?? {};
  // Built once and shared by all entries of this call, so changing it in one entry would change it
  // for the other readers too. Only the id and the recipient differ.
  const content = {
    caption: { en_US: `New in ${channel.config.localization.en_US?.title}` },
    text: { en_US: title },
    source: { en_US: 'K-VOR' },
    icon: { default: { type: 'font', char: 'N', fontFamily: 'trovane-icons' } as const },
    ...(post.authorID && { author: { type: 'user', id: post.authorID } as const }),
    link: `/content/news/${channel.contentType?.slice(0, -1)}/${post.id}`,
  };
  for (const person of state.people.values()) {
    const reader = { person };
    if (person.id === post.authorID || !canSee(state, reader, channel) || !isFollowed(reader, channel))
      continue;
    state.notifications.push({ id: newId(), userID: person.id, createdAt: now, updatedAt: now, content });
  }
}
