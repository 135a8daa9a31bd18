/** What people, groups and conversations are called. All of it is text; only a highlighted name is markup. */
import type { Conversation, Group, User, UserProfile } from '~/foundation/server/records';
import { escapeRegExp } from '../../common';
import { escapeText, toPlainText } from '../../text/plainText';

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
  return toPlainText(person?.profile?.[field] || person?.[field]);
}
export const getFirstName = (person: MaybePerson) => readField(person, 'firstName');
export const getLastName = (person: MaybePerson) => readField(person, 'lastName');

export function name(person: MaybePerson, fallback = '', options: NameOptions = {}): string {
  const names = [getFirstName(person), getLastName(person)].filter(Boolean);
  const text =
    (options.invert ? names.reverse().join(', ') : names.join(' ')) ||
    toPlainText(
      person?.name?.trim() ||
        (!options.skipExternalID && person?.externalID) ||
        (!options.skipVerificationEmail && person?.verificationCode?.mail),
    ) ||
    (options.skipFallback ? '' : fallback);
  const wrapped = options.wrapParameter ? allowBreakBeforeAt(text) : text;
  return options.highlight ? mark(wrapped, options.highlight) : wrapped;
}

export const allowBreakBeforeAt = (text: string) => text.replace('@', '\u200B@');

/** Text to markup. */
function mark(text: string, term: string): string {
  const parts = text.split(new RegExp(`(${escapeRegExp(term)})`, 'i'));
  return parts
    .map((part, index) => (index % 2 ? `<strong>${escapeText(part)}</strong>` : escapeText(part)))
    .join('');
}

/** One or two characters that stand for a missing picture. */
export function _getUserImageCharacters(person?: MaybePerson): string {
  const first = (text?: string) => [...(text?.trim() ?? '')][0] ?? '';
  return (
    first(getFirstName(person)) + first(getLastName(person)) ||
    (person?.id && first(toPlainText(person.name))) ||
    first(toPlainText(person?.source?.name)) ||
    '?'
  );
}

export function groupName(group?: Partial<Group> | null, withFallback = false): string {
  const title = toPlainText(we.i18n.getContent(group?.config?.localization)?.title || group?.name);
  return title || (withFallback ? we.i18n.get('widget.chat.group-settings.member.unknown-group-name') : '');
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

/** A no-break space follows the name, unless it is switched off. */
export function nameConversation(
  conversation: ConversationLike,
  { metaTitleAllowed = true, noTrailingWhitespace, fallback }: ConversationNameOptions = {},
): string {
  const { settings, meta, type, participants } = conversation;
  const title = toPlainText(settings?.title) || (metaTitleAllowed && toPlainText(meta?.title));
  if (!title && typeof fallback === 'string') return fallback;

  const getPartner = () => participants?.data.find(({ id }) => id !== we.authMgr.getUser()?.id);
  const text =
    title ||
    (type === 'group' ? we.i18n.get('widget.chat.conversation.default-group-title') : name(getPartner()));
  return noTrailingWhitespace ? text : `${text}\u00A0`;
}
