/** What people, groups and conversations are called. */
import type { Conversation, Group, User, UserProfile } from '~/foundation/server/records';
import { escapeRegExp } from '../../common';
import { type SanitizeProfile, sanitize } from '../html';

/** A user, or an author that only looks like one: a feed, demo content, somebody who is known by name alone. */
export interface PersonLike extends Partial<Omit<User, 'entityType' | 'profile'>> {
  entityType?: string;
  profile?: UserProfile | null;
}
type MaybePerson = PersonLike | null | undefined;

export interface NameOptions {
  /** The last name first. */
  invert?: boolean;
  /** Marks this text in the name. The result is then markup, and safe. */
  highlight?: string;
  skipExternalID?: boolean;
  skipVerificationEmail?: boolean;
  skipFallback?: boolean;
  /** An e-mail address that stands for the name may break before its at sign. */
  wrapParameter?: boolean;
}

function readField(person: MaybePerson, field: 'firstName' | 'lastName'): string {
  const value = person?.profile?.[field] || person?.[field];
  return typeof value === 'string' ? value.trim() : '';
}
export const getFirstName = (person: MaybePerson) => readField(person, 'firstName');
export const getLastName = (person: MaybePerson) => readField(person, 'lastName');

/** The text of the name, not yet sanitised. */
export function name(person: MaybePerson, fallback = '', options: NameOptions = {}): string {
  const names = [getFirstName(person), getLastName(person)].filter(Boolean);
  const text =
    (options.invert ? names.reverse().join(', ') : names.join(' ')) ||
    person?.name?.trim() ||
    (!options.skipExternalID && person?.externalID) ||
    (!options.skipVerificationEmail && person?.verificationCode?.mail) ||
    (options.skipFallback ? '' : fallback);
  const wrapped = options.wrapParameter ? allowBreakBeforeAt(text) : text;
  if (!options.highlight) return wrapped;
  return sanitize(mark(sanitize(wrapped, 'flat'), options.highlight), 'formatOnly');
}

export const allowBreakBeforeAt = (text: string) => text.replace('@', '\u200B@');

/** Passes over entities, so that none of them is torn apart. */
function mark(html: string, term: string): string {
  const wanted = sanitize(term, 'flat');
  if (!wanted) return html;
  return html.replace(new RegExp(`${escapeRegExp(wanted)}|&#?\\w+;`, 'gi'), found =>
    found.toLowerCase() === wanted.toLowerCase() ? `<strong>${found}</strong>` : found,
  );
}

/** One or two characters that stand for a missing picture. */
export function _getUserImageCharacters(person?: MaybePerson): string {
  const first = (text?: string) => [...(text?.trim() ?? '')][0] ?? '';
  return (
    first(getFirstName(person)) + first(getLastName(person)) ||
    (person?.id && first(person.name)) ||
    first(person?.source?.name) ||
    '?'
  );
}

export function groupName(
  group?: Partial<Group> | null,
  withFallback = false,
  profile: SanitizeProfile = 'basic',
): string {
  const title = we.i18n.getContent(group?.config?.localization)?.title || group?.name;
  if (title) return sanitize(title, profile);
  return withFallback ? we.i18n.get('widget.chat.group-settings.member.unknown-group-name') : '';
}

export interface ConversationNameOptions {
  metaTitleAllowed?: boolean;
  noTrailingWhitespace?: boolean;
  /** For a conversation without a title; it stays as it is. */
  fallback?: string;
}

export type ConversationLike = Partial<Pick<Conversation, 'id' | 'type' | 'participantIDs'>> & {
  settings?: Pick<Conversation['settings'], 'title' | 'image'>;
  meta?: Conversation['meta'];
  participants?: { data: Omit<PersonLike, 'config'>[] };
};

/** The result is markup. A no-break space follows the name, unless it is switched off. */
export function nameConversation(
  conversation: ConversationLike,
  { metaTitleAllowed = true, noTrailingWhitespace, fallback }: ConversationNameOptions = {},
): string {
  const { settings, meta, type, participants } = conversation;
  const title =
    sanitize(settings?.title?.trim(), 'flat') || (metaTitleAllowed && sanitize(meta?.title?.trim(), 'flat'));
  if (!title && typeof fallback === 'string') return fallback;

  const getPartner = () => participants?.data.find(({ id }) => id !== we.authMgr.getUser()?.id);
  const text =
    title ||
    (type === 'group'
      ? we.i18n.get('widget.chat.conversation.default-group-title')
      : sanitize(name(getPartner()), 'flat'));
  return noTrailingWhitespace ? text : `${text}\u00A0`;
}
