/** Adds entries to the notification centre. The demo does not send push messages or emails. */
import type { Id, Locale, Timestamp } from '../../src/foundation/server/records';
import { seedId } from '../ids';
import { present } from '../present';
import { type DemoState, type Person, type StoredComment, type StoredPost, stamp } from '../state';
import { isFollowed } from './channels';
import { canSeePost, isPublished } from './rights';
import { toPlainText } from './searchText';

/** In English and German; "{0}" is the channel's or the colleague's name. */
const captions = {
  post: ['New in {0}', 'Neu in {0}'],
  comment: ['{0} commented on your post', '{0} hat deinen Beitrag kommentiert'],
  reply: ['{0} replied to your comment', '{0} hat auf deinen Kommentar geantwortet'],
  mention: ['{0} mentioned you', '{0} hat dich erwähnt'],
  postLike: ['{0} likes your post', '{0} gefällt dein Beitrag'],
  commentLike: ['{0} likes your comment', '{0} gefällt dein Kommentar'],
};

/** Both languages are stored, because the reader may change the language later. */
const inBothLanguages = (getText: (locale: Locale, index: number) => string) =>
  Object.fromEntries(['en_US', 'de_DE'].map((locale, index) => [locale, getText(locale, index)]));

/**
 * What happened, without the recipient, so that one occasion can be passed to notify for several
 * people. The person in `actorID` caused it and gets no entry. If `comment` is set, it supplies
 * the text instead of the post.
 */
interface Occasion {
  kind: keyof typeof captions;
  post: StoredPost;
  actorID?: Id;
  comment?: StoredComment;
  at: Timestamp;
  /** The notification's id is created from this key and the recipient. */
  key: string;
}

function notify(state: DemoState, person: Person | undefined, occasion: Occasion) {
  const { kind, post, actorID, comment, at, key } = occasion;
  // Skips people who caused the occasion themselves or cannot see the post. canSeePost also
  // returns false when the channel is gone, so the lookup below finds one.
  if (!person || person.id === actorID || !canSeePost(state, { person }, post)) return;
  const channel = present(state.installations.get(post.channelID));
  const actor = state.people.get(actorID ?? '');
  const { localization } = channel.config;
  const getCaption = (locale: Locale, index: number) => {
    const name =
      kind === 'post'
        ? (localization[locale] ?? localization.en_US)?.title
        : `${actor?.profile.firstName} ${actor?.profile.lastName}`;
    // The replacement is a function, because `$&` and similar patterns in a plain string would be
    // interpreted. For a new post in the channel "Sport", index 0 gives "New in Sport" and index 1
    // "Neu in Sport".
    return captions[kind][index].replace('{0}', () => name ?? '');
  };
  // Falls back to the first stored language if the post lacks the wanted one. A comment's text
  // comes before the title, and the title before the content; the result is cut to 200 characters.
  const getText = (locale: Locale) => {
    const { title, content } = post.contents[locale] ?? Object.values(post.contents)[0] ?? {};
    return toPlainText(comment?.text || title || content).slice(0, 200);
  };
  state.notifications.push({
    id: seedId(`notification ${person.id} ${key}`),
    userID: person.id,
    createdAt: at,
    updatedAt: at,
    content: {
      caption: inBothLanguages(getCaption),
      text: inBothLanguages(getText),
      source: { default: state.branch.name },
      icon: { default: { type: 'font', char: 'N', fontFamily: 'trovane-icons' } },
      ...(actorID && { author: { type: 'user', id: actorID } }),
      link: `/content/news/${channel.contentType?.slice(0, -1)}/${post.id}`,
    },
  });
}

export function notifyReaders(state: DemoState, post: StoredPost, at = stamp(state)) {
  const channel = state.installations.get(post.channelID);
  if (!channel || !isPublished(post)) return;
  // The time is part of the key, so announcing the same post at another time counts as a new
  // occasion.
  const occasion: Occasion = { kind: 'post', post, actorID: post.authorID, at, key: `${post.id} ${at}` };
  for (const person of state.people.values())
    if (isFollowed({ person }, channel)) notify(state, person, occasion);
}

/** Each person gets only one notification: a mention has priority over a reply, a reply over a comment. */
export function notifyOfComment(state: DemoState, comment: StoredComment) {
  const post = present(state.posts.get(comment.postID));
  // A later entry for the same person overwrites the earlier one, which gives the priority. For a
  // reply to the post author's own comment, "reply" replaces "comment", and one entry remains.
  const reasons = new Map<Id | undefined, Occasion['kind']>([
    [post.authorID, 'comment'],
    [state.comments.get(comment.parentID ?? '')?.authorID, 'reply'],
  ]);
  for (const [, id] of comment.text.matchAll(/<mention-block[^>]* user-id="([^"]+)"/g))
    reasons.set(id, 'mention');
  const occasion = { post, comment, actorID: comment.authorID, at: comment.created, key: comment.id };
  for (const [id, kind] of reasons) notify(state, state.people.get(id ?? ''), { ...occasion, kind });
}

export function notifyOfLike(state: DemoState, actorID: Id, liked: StoredPost | StoredComment) {
  const key = `like ${liked.id} ${actorID}`;
  // Must be built exactly as in notify, since the comparison looks for an earlier entry about the
  // same like. Liking something again therefore adds nothing while that entry exists.
  const id = seedId(`notification ${liked.authorID} ${key}`);
  if (state.notifications.some(entry => entry.id === id)) return;
  // A `postID` marks a comment, whose post is looked up for the link and the check of visibility.
  // A liked post stands for itself.
  const subject =
    'postID' in liked
      ? { kind: 'commentLike' as const, post: present(state.posts.get(liked.postID)), comment: liked }
      : { kind: 'postLike' as const, post: liked };
  notify(state, state.people.get(liked.authorID ?? ''), { ...subject, actorID, key, at: stamp(state) });
}
