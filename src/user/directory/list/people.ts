/** Sorts, groups and describes people for the directories. */
import type { ProfileField, User } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people';
import { readTopLevelField } from '../../profileFields';

const collator = new Intl.Collator();

export const getInitial = (storedName?: string) => [...toPlainText(storedName)][0]?.toUpperCase();

/** Sorts in place, by last name. */
export function sortAlphabetically(users: User[] = []): User[] {
  const getKey = ({ lastName }: User) => toPlainText(lastName).toUpperCase();
  return users.sort((one, other) => collator.compare(getKey(one), getKey(other)));
}

/** Objects list numeric keys first, and the others in the order in which they were added. */
export function usersByFirstLetterMap(users: User[] = []): Record<string, User[]> {
  const groups: Record<string, User[]> = {};
  for (const user of sortAlphabetically(users)) {
    const letter = getInitial(user.lastName) ?? getInitial(user.firstName) ?? '?';
    groups[letter] ??= [];
    groups[letter].push(user);
  }
  return groups;
}

export const getListedName = (user: User) =>
  name(user, '-', { skipExternalID: true, skipVerificationEmail: true });

/** Location, department and position, as plain text. */
export const getUserInfo = ({ location, department, position }: User): string =>
  [location, department, position].map(toPlainText).filter(Boolean).join(' - ');

/** The values of the branch's primary fields, as plain text. */
export const getUserSummary = (user: User, fields: Pick<ProfileField, 'slug' | 'primary'>[]): string =>
  fields
    .filter(({ primary }) => primary)
    .map(({ slug }) => toPlainText(readTopLevelField(user, slug)) || toPlainText(user.profile?.[slug]))
    .filter(Boolean)
    .join(' · ');
