/** Validates and applies changes to a person's data. */
import type { ImageVariants } from '../../src/foundation/server/records';
import type { Body, UserCall } from '../http/call';
import { invalidParameter, numbered } from '../http/errors';
import { HERE } from '../http/links';
import { isMediaPath } from '../media/mediaServer';
import type { DemoState, Person } from '../state';
import { checkPassword, findPerson } from './accounts';
import { missingInput, openStep } from './steps';

/**
 * Applies a request to a person in two stages: changePerson collects the checked values in local
 * variables and assigns them at the end. changeOwnData runs it for the signed-in person, reduces
 * the input during an open step, and then marks the step as done on both the person and the
 * session. The helpers throw for bad input instead of skipping it.
 */
const LONGEST = 250;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** During a step after the sign-in, only changes the fields that belong to the step. */
export function changeOwnData(call: UserCall) {
  const { state, me, session } = call;
  const step = openStep(state, me, session);
  // The password step takes only `secret`, other steps the inputs that are still missing. Further
  // fields of the body are ignored during a step, not rejected.
  const asked = step === 'password' ? ['secret'] : missingInput(me, session);
  const body: Body = {
    ...call.body,
    'emails/primary': call.body['emails/primary'] ?? call.body['emails.primary'],
  };
  const wanted = step ? Object.fromEntries(asked.map(name => [name, body[name]])) : body;

  // Runs before the flags are cleared, so a rejected value leaves the step open.
  changePerson(state, me, wanted);
  if (step === 'password' && wanted.secret) {
    me.mustSetPassword = false;
    session.mustSetPassword = false;
  }
  if (step !== 'profile') return;
  for (const name of asked) {
    if (!wanted[name] && name !== 'emails/primary') throw invalidParameter(name);
  }
  me.missingInput = [];
  session.missingInput = [];
  me.status = 'activated';
}

/** Validates all values before it changes any. */
export function changePerson(state: DemoState, person: Person, wanted: Body) {
  // Absent and null both mean no change, while a blank string is an error. The length is measured
  // before trimming, so 249 letters and two spaces exceed the limit of 250.
  const text = (name: string, longest = LONGEST) => {
    const value = wanted[name];
    if (value === undefined || value === null) return undefined;
    if (typeof value !== 'string' || !value.trim()) throw invalidParameter(name);
    if (value.length > longest) throw invalidParameter(name, 'length');
    return value.trim();
  };
  const names = { firstName: text('firstName'), lastName: text('lastName') };
  const secret = text('secret');
  const userName = text('userName');
  const email = text('emails/primary');
  const locale = text('locale');
  if (secret) checkPassword(state, secret);
  if (email && !EMAIL.test(email)) throw invalidParameter('emails/primary');
  refuseTaken(state, person, userName, 'UserName');
  refuseTaken(state, person, email, 'Emails');
  if (locale && !state.branch.config.availableLocales.includes(locale)) throw invalidParameter('locale');
  // `avatar: null` inside `profile` removes the picture. It is taken out here so that it is not
  // checked as a profile field.
  const { avatar: removedAvatar, ...profile } = record(wanted.profile, 'profile');
  const fields = Object.entries(profile).map(([slug, value]) => [slug, profileValue(state, slug, value)]);
  const avatar =
    wanted.avatar === undefined ? undefined : croppedAvatar(person, record(wanted.avatar, 'avatar'));

  // Names without a value are left out, since assigning undefined would erase the stored ones. The
  // profile fields come last, and win if both set the same name.
  Object.assign(person.profile, withoutAbsent(names), Object.fromEntries(fields));
  if (secret) person.password = secret;
  if (userName) person.userName = userName;
  if (email) person.email = email;
  if (locale) person.config.locale = locale;
  // A new avatar in the same request wins, because it is assigned after the removal.
  if (removedAvatar === null) person.avatar = undefined;
  if (avatar) person.avatar = avatar;
}

function refuseTaken(
  state: DemoState,
  person: Person,
  value: string | undefined,
  conflictingProperty: 'UserName' | 'Emails',
) {
  const owner = value && findPerson(state, value);
  // Finding the person who is being changed is no conflict, so the current name or email can be
  // sent again.
  if (!owner || owner === person) return;
  throw numbered(403, 40305, `${value} is in use already.`, { conflictingProperty });
}

function profileValue(state: DemoState, slug: string, value: unknown): string | null {
  // Unknown, read-only and non-string fields are errors. An empty value is stored as null, but
  // only if the field is optional.
  const field = state.branch.profilefields.find(entry => entry.slug === slug);
  if (!field || field.readOnly || field.type !== 'string') throw invalidParameter(slug);
  if (value === null || value === '') {
    if (!field.optional) throw invalidParameter(slug);
    return null;
  }
  if (typeof value !== 'string') throw invalidParameter(slug);
  if (value.length > LONGEST) throw invalidParameter(slug, 'length');
  if (field.format === 'email' && !EMAIL.test(value)) throw invalidParameter(slug);
  return value;
}

/** Returns the avatar with new cropped variants. Only accepts URLs of the media server. */
function croppedAvatar(person: Person, wanted: Body): ImageVariants {
  // Without a URL, the stored variant is kept. A new URL must start with HERE and continue with a
  // media path; it replaces only `url`, so other properties of the variant stay.
  const cut = (name: 'icon' | 'thumb') => {
    const url = record(wanted[name], 'avatar').url;
    if (url === undefined) return person.avatar?.[name];
    if (typeof url !== 'string' || !url.startsWith(HERE) || !isMediaPath(url.slice(HERE.length))) {
      throw invalidParameter('avatar');
    }
    return { ...person.avatar?.[name], url };
  };
  return { ...person.avatar, icon: cut('icon'), thumb: cut('thumb') };
}

function record(value: unknown, name: string): Body {
  // An absent value gives an empty record, while null and arrays are errors.
  if (value === undefined) return {};
  if (typeof value !== 'object' || value === null || Array.isArray(value)) throw invalidParameter(name);
  return value as Body;
}

const withoutAbsent = (values: Body) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));
