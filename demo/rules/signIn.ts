/** The three sign-in forms: with credentials, an access code, or a company email address. */
import type { Call } from '../http/call';
import { named } from '../http/errors';
import type { Session } from '../state';
import {
  addPerson,
  findInvited,
  findPerson,
  isCompanyAddress,
  mailCode,
  takeCode,
  unknownDomain,
  wrongCode,
} from './accounts';
import { startSession } from './session';

const loginFailed = () => named(401, 'LoginFailedException', 'The sign-in data are not correct.');

/** Returns the new session, or undefined if a code has been emailed instead. */
export function signIn(call: Call): Session | undefined {
  if (call.text('emails/primary')) return byCompanyAddress(call);
  if (call.text('companySlug') ?? call.text('slug')) return byAccessCode(call);
  return byCredentials(call);
}

function byCredentials(call: Call): Session {
  const { state } = call;
  const person = findPerson(state, call.required('identifier'));
  const secret = call.required('secret');
  if (state.settings.forcedSso) {
    throw named(403, 'SSORequiredException', 'Please use single sign-on.');
  }
  if (person?.status !== 'activated' || person.password !== secret) throw loginFailed();
  return startSession(state, person);
}

/** The access code is valid until the invited person has completed their profile, and for one more sign-in. */
function byAccessCode(call: Call): Session {
  const { state } = call;
  const company = call.text('companySlug') ?? call.required('slug');
  const person = findInvited(state, company, call.required('secret'));
  if (!person) throw loginFailed();
  if (person.missingInput.length === 0) person.accessCode = undefined;
  return startSession(state, person);
}

/** The profile step always follows, because the app treats a success as the first step, in which the code is sent. */
function byCompanyAddress(call: Call): Session | undefined {
  const { state } = call;
  const email = call.required('emails/primary');
  if (!isCompanyAddress(email)) throw unknownDomain(email);
  const code = call.text('secret')?.trim();
  if (!code) {
    mailCode(state, email);
    return undefined;
  }
  if (!takeCode(state, email, code)) throw wrongCode();
  const known = findPerson(state, email);
  const person = known ?? addPerson(state, { email, password: '', locale: call.text('locale') });
  if (!known) person.missingInput = ['firstName', 'lastName', 'secret'];
  return startSession(state, person, { missingInput: ['secret'] });
}
