/** The displayed names of people, groups and conversations. They are plain text; only highlighted names are markup. */

import { escapeText, joinMarkup, type Markup, markup } from '~/foundation/app/markup';
import type { Conversation, Group, User, UserProfile } from '~/foundation/server/records';
import { escapeRegExp } from '../../common';
import { limitText, toPlainText } from '../../text/plainText';

/** A user, or an author without an account: a feed, demo content, or a person of whom only the name is known. */
export interface PersonLike extends Partial<Omit<User, 'entityType' | 'profile'>> {
  entityType?: string;
  profile?: UserProfile | null;
}
type MaybePerson = PersonLike | null | undefined;

export interface NameOptions {
  /** Puts the last name first. */
  invert?: boolean;
  /** Highlights this text in the name. The result is then safe markup. */
  highlight?: string;
  skipExternalID?: boolean;
  skipVerificationEmail?: boolean;
  skipFallback?: boolean;
  /** Allows a line break before the at sign, if the name is an e-mail address. */
  wrapParameter?: boolean;
}

/** People write their own names, and an endless one would fill every list with their posts, comments and messages. */
const MAX_LENGTH = 100;

function readField(person: MaybePerson, field: 'firstName' | 'lastName'): string {
  return limitText(toPlainText(person?.profile?.[field] || person?.[field]), MAX_LENGTH);
}
export const getFirstName = (person: MaybePerson) => readField(person, 'firstName');
export const getLastName = (person: MaybePerson) => readField(person, 'lastName');

export function name(
  person: MaybePerson,
  fallback: string,
  options: NameOptions & { highlight: string },
): Markup;
export function name(person: MaybePerson, fallback?: string, options?: NameOptions): string;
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
  return options.highlight === undefined ? wrapped : mark(wrapped, options.highlight);
}

export const allowBreakBeforeAt = <Text extends string>(text: Text) => text.replace('@', '\u200B@') as Text;

/** Returns markup with the term highlighted. */
function mark(text: string, term: string): Markup {
  if (!term) return escapeText(text);
  const parts = text.split(new RegExp(`(${escapeRegExp(term)})`, 'i'));
  return joinMarkup(
    parts.map((part, index) => (index % 2 ? markup`<strong>${part}</strong>` : escapeText(part))),
  );
}

/** One or two characters to show if there is no picture. */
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
  /** Returned unchanged if the conversation has no title. */
  fallback?: string;
}

export type ConversationLike = Partial<Pick<Conversation, 'id' | 'type' | 'participantIDs'>> & {
  settings?: Pick<Conversation['settings'], 'title' | 'image'>;
  meta?: Conversation['meta'];
  participants?: { data: Omit<PersonLike, 'config'>[] };
};

/** The name is followed by a no-break space, unless `noTrailingWhitespace` is set. */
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
