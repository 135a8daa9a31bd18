/** Reads what somebody wants to switch, from a JSON body or from the address bar. */

import { setLargeCompany } from '../data/largeCompany';
import { findPerson } from '../rules/accounts';
import type { DemoSettings, Failure } from '../settings';
import type { DemoState, Person, Role } from '../state';

export interface ControlRequest extends Partial<Omit<DemoSettings, 'flags'>> {
  reset?: boolean;
  endSessions?: boolean;
  /** Adds thousands of colleagues, or takes them away again. */
  largeCompany?: boolean;
  /** The company's colour, as "#rrggbb". */
  color?: string;
  /** "+name" switches on, "-name" off; a list without signs takes the place of all. */
  flags?: string | string[];
  users?: { [userName: string]: UserChange };
}

export interface UserChange {
  role?: Role;
  flags?: string | string[];
  mustSetPassword?: boolean;
  missingInput?: string[];
  config?: Partial<Person['config']>;
}

export function applyControl(state: DemoState, request: ControlRequest, reset: () => void) {
  const { reset: wantsReset, endSessions, largeCompany, color, flags, users = {}, ...settings } = request;
  if (wantsReset) reset();
  if (endSessions) state.sessions.clear();
  if (largeCompany !== undefined) setLargeCompany(state, largeCompany);
  if (color) state.branch.colors = { ...state.branch.colors, backgroundColor: color };
  if (flags !== undefined) state.settings.flags = changeFlags(state.settings.flags, flags);
  for (const [name, value] of Object.entries(settings)) {
    if (!Object.hasOwn(state.settings, name)) throw new Error(`The demo has no setting "${name}".`);
    Object.assign(state.settings, { [name]: value });
  }
  for (const [userName, change] of Object.entries(users)) {
    const person = findPerson(state, userName);
    if (!person) throw new Error(`Nobody here is called "${userName}".`);
    changeUser(person, change);
  }
}

function changeUser(person: Person, { flags, config, ...change }: UserChange) {
  if (flags !== undefined) person.flags = changeFlags(person.flags, flags);
  Object.assign(person.config, config);
  Object.assign(person, change);
}

export function changeFlags(present: string[], wanted: string | string[]): string[] {
  const names = (Array.isArray(wanted) ? wanted : wanted.split(',')).map(name => name.trim()).filter(Boolean);
  if (!names.some(name => /^[+-]/.test(name))) return names;
  const flags = new Set(present);
  for (const name of names) {
    if (name.startsWith('-')) flags.delete(name.slice(1));
    else flags.add(name.replace(/^\+/, ''));
  }
  return [...flags];
}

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

/** /demo?flags=+one,-two&delay=800&user=ada.brandt&role=editor */
export function readAddress(address: string): ControlRequest {
  // In an address "+" may stand for a blank, so that "+flag" arrives as " flag".
  const query = new URL(address.replace(/\+/g, '%2B')).searchParams;
  const request: { [name: string]: unknown } = {};
  for (const name of SWITCHES) if (query.has(name)) request[name] = isOn(query.get(name));
  if (query.has('delay')) request.delay = Number(query.get('delay')) || 0;
  if (query.get('color')) request.color = `#${query.get('color')}`;
  if (query.has('onboarding')) {
    const views = query.get('onboarding') ?? '';
    request.onboarding = views && views !== 'off' && views !== 'false' ? views.split(',') : false;
  }
  if (query.has('fail')) request.failures = readFailures(query.getAll('fail'));
  const user = query.get('user');
  const flags = query.get('flags') ?? undefined;
  if (!user) return { ...request, ...(flags !== undefined && { flags }) };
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

/** "/api/posts:500" fails every call whose path holds the first part; an empty text ends all failures. */
const readFailures = (texts: string[]): Failure[] =>
  texts.filter(Boolean).map(text => {
    const [path = '', status, type] = text.split(':');
    return { path, status: Number(status) || 500, ...(type && { type }) };
  });
