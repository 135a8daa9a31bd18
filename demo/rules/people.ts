/** Finds people by search term, filter and status, sorted by name or date. */
import type { Call } from '../http/call';
import { matches } from '../http/lists';
import type { Person } from '../state';
import { fullName } from '../views/people';
import { parseFilter } from './filter';

/**
 * Selects people for a list request: the status, the source, the filter expression and the search
 * term must all pass, and the result is then sorted. The conditions come from the query, while the
 * people to choose from may be passed in, and default to everybody in the state. Last names are
 * compared before first names, which is also the order for an unknown `sort`.
 */
const byName = (one: Person, other: Person) =>
  (one.profile.lastName ?? '').localeCompare(other.profile.lastName ?? '') ||
  (one.profile.firstName ?? '').localeCompare(other.profile.firstName ?? '');

const ORDERS: { [sort: string]: (one: Person, other: Person) => number } = {
  lastName_ASC_firstName_ASC: byName,
  created_DESC: (one, other) => other.created.localeCompare(one.created),
  updated_DESC: (one, other) => other.created.localeCompare(one.created),
};

/**
 * The source is derived from the status, so `sourceType=invite_mail` selects the same people as
 * `pending=true`.
 */
const sourceOf = ({ status }: Person) => (status === 'pending' ? 'invite_mail' : 'user_directory');

/** Returns a person's value for a path in a filter expression. */
export const readPerson = (person: Person) => (path: string) =>
  path === 'trovane.status' ? person.status : (person.profile[path.replace(/^profile\./, '')] ?? '');

export function findPeople(call: Call, among: Iterable<Person> = call.state.people.values()): Person[] {
  const query = call.query('query');
  const isExtended = call.query('extended') === 'true';
  const passes = parseFilter(call.query('filter'));
  const wanted = { enabled: call.query('enabled'), pending: call.query('pending') };
  const sources = call.query('sourceType')?.split(',');
  // An absent parameter sets no condition. `enabled=false` matches everyone who is not activated,
  // including pending people.
  const hasState = (person: Person) =>
    (!wanted.enabled || wanted.enabled === String(person.status === 'activated')) &&
    (!wanted.pending || wanted.pending === String(person.status === 'pending')) &&
    (!sources || sources.includes(sourceOf(person)));
  const isMeant = (person: Person) =>
    matches(query, fullName(person), ...(isExtended ? Object.values(person.profile).map(String) : []));
  return [...among]
    .filter(person => hasState(person) && passes(readPerson(person)) && isMeant(person))
    .sort(ORDERS[call.query('sort') ?? ''] ?? byName);
}
