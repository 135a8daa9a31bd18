/** Finds and creates accounts, and handles passwords, emailed codes and access codes. */
import type { Locale } from '../../src/foundation/server/records';
import accountFile from '../accounts.json';
import { named, numbered } from '../http/errors';
import { newId } from '../ids';
import { type DemoState, type Person, stamp } from '../state';

const MAIL_DOMAIN = 'kvor.example';

export const isCompanyAddress = (email: string) => email.toLowerCase().endsWith(`@${MAIL_DOMAIN}`);

/** The option `simpleCodeLogin` of app.json. */
export const SIMPLE_CODE_LOGIN = { mailDomain: 'simplecode.trovane.example', secretPrefix: 'Sc1-code_' };

/** The app generates these addresses for people who sign up with an access code only. */
const isSimpleCodeAddress = (email: string) => email.endsWith(`@${SIMPLE_CODE_LOGIN.mailDomain}`);

export const canRegister = (email: string) => isCompanyAddress(email) || isSimpleCodeAddress(email);

/** Returns the person who was invited with the code. */
export function findInvited(state: DemoState, company: string, code: string): Person | undefined {
  if (company.trim().toLowerCase() !== state.branch.slug) {
    throw named(404, 'BranchDoesNotExistException', 'There is no company with this short name.');
  }
  return [...state.people.values()].find(({ accessCode }) => accessCode === code.trim());
}

/** Finds a person by user name or email address. */
export function findPerson(state: DemoState, identifier: string): Person | undefined {
  const wanted = identifier.trim().toLowerCase();
  return [...state.people.values()].find(
    ({ userName, email }) => userName.toLowerCase() === wanted || email.toLowerCase() === wanted,
  );
}

export function checkPassword(state: DemoState, password: string) {
  const passwordPolicy = state.branch.config.passwordPolicy ?? {};
  if (password.length < (passwordPolicy.minimumLength ?? 0)) {
    throw numbered(400, 40002, 'The password is too short.', { passwordPolicy });
  }
  if (/^(password|passwort|1234567890)/i.test(password)) {
    throw numbered(400, 40002, 'This password is too common.', { blacklisted: true });
  }
}

/** No email is sent: the code is always the one in accounts.json, as the console says. */
export function mailCode(state: DemoState, email: string) {
  state.codes.set(email.toLowerCase(), { code: accountFile.mailedCode, uses: 2 });
  console.info(`Mail to ${email}: your code is in accounts.json ("mailedCode").`);
}

export function mailNewPassword(person: Person) {
  person.password = accountFile.everybodyElse;
  console.info(`Mail to ${person.email}: your new password is in accounts.json ("everybodyElse").`);
}

/** Codes are valid twice, because the form that sets the session cookie repeats the previous request. */
export function takeCode(state: DemoState, email: string, code: string): boolean {
  const mailed = state.codes.get(email.toLowerCase());
  if (mailed?.code !== code || mailed.uses === 0) return false;
  mailed.uses--;
  return true;
}

interface NewPerson {
  email: string;
  password: string;
  firstName?: string;
  lastName?: string;
  locale?: Locale;
}

export function addPerson(
  state: DemoState,
  { email, password, firstName, lastName, locale }: NewPerson,
): Person {
  const person: Person = {
    id: newId(),
    userName: email.slice(0, email.indexOf('@')).toLowerCase(),
    email,
    password,
    role: 'user',
    status: 'activated',
    created: stamp(state),
    profile: { firstName: firstName ?? null, lastName: lastName ?? null },
    groupIDs: [],
    tags: [],
    signinMethods: isSimpleCodeAddress(email) ? ['credentials', 'simple_code'] : ['credentials'],
    flags: [],
    config: {
      tutorialActive: true,
      signupGroupsActive: true,
      ...(locale && { locale }),
      notificationSettings: { posts: { push: true }, chat: { push: true } },
    },
    confirmed: [],
    mustSetPassword: false,
    missingInput: [],
  };
  state.people.set(person.id, person);
  return person;
}

/** Activates the account of an invited person. */
export function acceptInvitation(person: Person, { password, firstName, lastName }: NewPerson) {
  Object.assign(person, { password, status: 'activated', accessCode: undefined, missingInput: [] });
  Object.assign(person.profile, { firstName, lastName });
  return person;
}

export const wrongCode = () => named(401, 'InvalidVerificationCodeException', 'The code is not valid.');

export const unknownDomain = (email: string) =>
  named(401, 'UnknownDomainException', 'No company is known for this address.', {
    domain: email.slice(email.indexOf('@') + 1),
  });
