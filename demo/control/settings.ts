/** Applies changes of the demo's settings, from a JSON body or the query of /demo. */

import { setLargeCompany } from '../data/largeCompany';
import { findPerson } from '../rules/accounts';
import type { DemoSettings, Failure } from '../settings';
import type { DemoState, Person, Role } from '../state';

/**
 * The flags are left out of DemoSettings because a request may give them as text with signs, while
 * the state holds a plain list. Fields that are not named here are settings with the same name and
 * type as in the state.
 */
export interface ControlRequest extends Partial<Omit<DemoSettings, 'flags'>> {
  reset?: boolean;
  endSessions?: boolean;
  /** Adds thousands of colleagues, or removes them again. */
  largeCompany?: boolean;
  /** The company's colour, as "#rrggbb". */
  color?: string;
  /** "+name" enables and "-name" disables a flag. A list without signs replaces all flags. */
  flags?: string | string[];
  users?: { [userName: string]: UserChange };
}

/**
 * Fields other than flags and config are copied onto the person under the same name, so a new one
 * has to be named as in Person.
 */
export interface UserChange {
  role?: Role;
  flags?: string | string[];
  mustSetPassword?: boolean;
  missingInput?: string[];
  config?: Partial<Person['config']>;
}

/**
 * The reset runs first, so the other changes of the same request land on the fresh state. The
 * changes are made one after the other, and an unknown name throws when its turn comes, after the
 * earlier ones were applied.
 */
export function applyControl(state: DemoState, request: ControlRequest, reset: () => void) {
  const { reset: wantsReset, endSessions, largeCompany, color, flags, users = {}, ...settings } = request;
  if (wantsReset) reset();
  if (endSessions) state.sessions.clear();
  // Compared with undefined because false has a meaning here: it removes the colleagues again. For
  // reset and endSessions, false is the same as leaving them out.
  if (largeCompany !== undefined) setLargeCompany(state, largeCompany);
  if (color) state.branch.colors = { ...state.branch.colors, backgroundColor: color };
  if (flags !== undefined) state.settings.flags = changeFlags(state.settings.flags, flags);
  for (const [name, value] of Object.entries(settings)) {
    // Whatever was not taken out above has to be an existing setting. Object.hasOwn also refuses
    // inherited names such as "toString".
    if (!Object.hasOwn(state.settings, name)) throw new Error(`The demo has no setting "${name}".`);
    Object.assign(state.settings, { [name]: value });
  }
  for (const [userName, change] of Object.entries(users)) {
    const person = findPerson(state, userName);
    if (!person) throw new Error(`There is no user "${userName}".`);
    changeUser(person, change);
  }
}

/**
 * The config is merged on its own. Left in the change, it would replace the person's whole config,
 * and setting a locale would lose the other entries. Object.assign ignores an undefined config.
 */
function changeUser(person: Person, { flags, config, ...change }: UserChange) {
  if (flags !== undefined) person.flags = changeFlags(person.flags, flags);
  Object.assign(person.config, config);
  Object.assign(person, change);
}

/**
 * With ["a", "b"] present, "+c,-a" gives ["b", "c"], while "c" gives ["c"] and an empty text gives
 * []. Once one name has a sign, names without a sign are added.
 */
export function changeFlags(present: string[], wanted: string | string[]): string[] {
  const names = (Array.isArray(wanted) ? wanted : wanted.split(',')).map(name => name.trim()).filter(Boolean);
  if (!names.some(name => /^[+-]/.test(name))) return names;
  // A Set keeps the order, and adding a present flag does not move it. isActive relies on this
  // when it compares lists as text.
  const flags = new Set(present);
  for (const name of names) {
    if (name.startsWith('-')) flags.delete(name.slice(1));
    else flags.add(name.replace(/^\+/, ''));
  }
  return [...flags];
}

/**
 * These parameters work without a value: "?publicArea" switches on, "?publicArea=off" switches
 * off, and a missing one leaves the setting alone.
 */
const SWITCHES = [
  'forcedSso',
  'publicArea',
  'legalConfirmation',
  'signupGroups',
  'tutorial',
  'chatMicroFrontend',
  'reset',
  'endSessions',
  'largeCompany',
];

/** Reads a URL such as `/demo?flags=+one,-two&delay=800&user=ada.brandt&role=editor`. */
export function readAddress(address: string): ControlRequest {
  // In a query, "+" would be decoded as a space.
  const query = new URL(address.replace(/\+/g, '%2B')).searchParams;
  const request: { [name: string]: unknown } = {};
  for (const name of SWITCHES) if (query.has(name)) request[name] = isOn(query.get(name));
  // An empty or unreadable number becomes 0, so "delay=" removes the delay.
  if (query.has('delay')) request.delay = Number(query.get('delay')) || 0;
  // The address has the colour without "#", which would start the URL's fragment.
  if (query.get('color')) request.color = `#${query.get('color')}`;
  if (query.has('onboarding')) {
    const views = query.get('onboarding') ?? '';
    // "signin,sso" becomes ["signin", "sso"]. An empty value, "off" and "false" become false.
    request.onboarding = views && views !== 'off' && views !== 'false' ? views.split(',') : false;
  }
  if (query.has('fail')) {
    const every = Number(query.get('every')) || undefined;
    // An empty "fail=" gives an empty list, which clears the failures. The parameter can be
    // repeated, and one "every" then applies to all of them.
    request.failures = query
      .getAll('fail')
      .filter(Boolean)
      .map(text => ({ ...readFailure(text), every }));
  }
  const user = query.get('user');
  const flags = query.get('flags') ?? undefined;
  // The user parameter decides whom the flags are for: with it they go to that person, without it
  // to the whole demo. Parameters such as delay stay global in both cases.
  if (!user) return { ...request, ...(flags !== undefined && { flags }) };
  // Only parameters that are present become keys. A key with the value undefined would overwrite
  // the person's field in Object.assign.
  const change: UserChange = {
    ...(flags !== undefined && { flags }),
    ...(query.has('role') && { role: query.get('role') as Role }),
    ...(query.has('locale') && { config: { locale: query.get('locale') ?? undefined } }),
    ...(query.has('mustSetPassword') && { mustSetPassword: isOn(query.get('mustSetPassword')) }),
    ...(query.has('missingInput') && {
      missingInput: (query.get('missingInput') ?? '').split(',').filter(Boolean),
    }),
  };
  return { ...request, users: { [user]: change } };
}

const isOn = (value: string | null) => value !== 'off' && value !== 'false' && value !== '0';

/** For "/api/posts:500", all requests fail whose path contains "/api/posts". */
function readFailure(text: string): Failure {
  // "/api/posts" alone fails with 500, "/api/posts:800ms" is only delayed by 800 ms, and a third
  // part, as in "/api/posts:403:SomeType", becomes the type of a JSON error.
  const [path = '', kind = '', type] = text.split(':');
  if (kind === 'html' || kind === 'closed') return { path, proxy: kind };
  if (kind.endsWith('ms')) return { path, delay: Number.parseInt(kind, 10) || 0 };
  return { path, status: Number(kind) || 500, ...(type && { type }) };
}
