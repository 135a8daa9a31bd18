/** The endpoints that work without a session: signing in and out, password recovery, and registration. */

import { type Api, isPublicVisitor } from '../http/api';
import { named } from '../http/errors';
import {
  acceptInvitation,
  addPerson,
  canRegister,
  checkPassword,
  findInvited,
  findPerson,
  isCompanyAddress,
  mailCode,
  mailNewPassword,
  takeCode,
  unknownDomain,
  wrongCode,
} from '../rules/accounts';
import { formSignIn, isFormPost } from '../rules/redirects';
import { cookieSession, endedSessionCookie, startSession } from '../rules/session';
import { signIn } from '../rules/signIn';
import { stepRefusal } from '../rules/steps';
import type { Person } from '../state';
import { legalConfig } from '../views/branch';
import { publicInfo, sessionInfo } from '../views/session';

/**
 * Registers handlers that must cope with a missing session, and leads people through signing in,
 * recovery and registration. Recovery and verification take two requests to the same path: one
 * without a code mails it, and the next one brings the code back. Successful sign-in, recovery and
 * registration start or return a session, which form posts receive through formSignIn. Refusals
 * are thrown, so the order of checks decides which error a request gets.
 */
export function sessionRoutes(api: Api) {
  api.open('GET', '/auth/discover', ({ state, session, request }) =>
    !session && isPublicVisitor(state, request) ? publicInfo(state) : sessionInfo(state, session),
  );

  api.open('POST', '/api/sessions', call => {
    // The session can be missing here. Form posts are answered by formSignIn in that case too,
    // while other calls get the empty result unchanged.
    const session = signIn(call);
    if (isFormPost(call)) return formSignIn(call, session);
    return session && sessionInfo(call.state, session);
  });

  api.open('DELETE', '/api/sessions', ({ state, session, request }) => {
    const byCookie = state.sessions.get(cookieSession(request) ?? '');
    // The session of the call and the one named by the cookie can differ, so both are ended. If
    // they are the same, the second delete does nothing.
    for (const ended of [session, byCookie]) if (ended) state.sessions.delete(ended.id);
    return new Response(null, { status: 204, headers: { 'Set-Cookie': endedSessionCookie } });
  });

  api.open('POST', '/api/sessions/migrations', call => {
    call.required('baseURL');
  });
  api.open('GET', '/api/health', () => undefined);
  api.open('GET', '/api/branch/legal', ({ state }) => legalConfig(state));

  api.open('POST', '/api/recoveries', call => {
    const identifier = call.required('identifier');
    const code = call.text('recoveryCode')?.trim();
    const person = findPerson(call.state, identifier);
    if (!code) {
      // Mail goes only to known people, but the answer is the same for everyone, so it does not
      // tell whether an account exists.
      if (person) mailCode(call.state, person.email);
      return { identifier: 'emails/primary' };
    }
    // takeCode uses up one of the code's two uses, so it runs only for a known person. An unknown
    // person and a wrong code give the same error.
    if (!person || !takeCode(call.state, person.email, code)) throw wrongCode();
    const session = startSession(call.state, person, { mustSetPassword: true });
    if (isFormPost(call)) return formSignIn(call, session);
    // Even a correct code ends in a thrown refusal here, because the new session still has the
    // password step open.
    throw stepRefusal(call.state, person, session, 'password');
  });

  api.open('POST', '/api/passwordResets', call => {
    const person = findPerson(call.state, call.required('email'));
    if (person) mailNewPassword(person);
  });

  api.open('POST', '/api/verifications', call => {
    const { state } = call;
    const handle = call.text('handle');
    if (handle) {
      // An access code is only compared, not used up. It stays valid until acceptInvitation clears
      // it.
      const invited = findInvited(state, handle, call.required('code'));
      if (!invited) throw wrongCode();
      return { pendingUser: { ...namesOf(invited), credentials: { email: invited.email } } };
    }
    const email = call.required('email').trim();
    if (!isCompanyAddress(email)) throw unknownDomain(email);
    const person = findPerson(state, email);
    // This check precedes the mailing, so an activated account gets no registration code. Invited
    // people who are not activated yet may go on.
    if (person?.status === 'activated') {
      throw named(409, 'UserAlreadyExistsException', 'There is an account with this address already.');
    }
    const code = call.text('code')?.trim();
    if (!code) {
      mailCode(state, email);
      return {};
    }
    if (!takeCode(state, email, code)) throw wrongCode();
    return { pendingUser: { ...namesOf(person), credentials: { email } } };
  });

  api.open('POST', '/api/users', call => {
    const { state } = call;
    const email = call.required('email');
    const password = call.required('password');
    const names = { firstName: call.required('firstName'), lastName: call.required('lastName') };
    // This accepts more than the verification above, which takes company addresses only: addresses
    // for access codes can register too.
    if (!canRegister(email)) throw unknownDomain(email);
    const known = findPerson(state, email);
    if (known?.status === 'activated') {
      throw named(409, 'MailAddressAlreadyKnownException', 'This address is in use already.');
    }
    // The password is checked before any account is changed or created, so a refused one leaves no
    // trace.
    checkPassword(state, password);
    const entered = { email, password, ...names, locale: call.text('locale') };
    // An invited person keeps their id, groups and role, since the existing record is completed
    // instead of replaced.
    const person = known ? acceptInvitation(known, entered) : addPerson(state, entered);
    return sessionInfo(state, startSession(state, person), 'legal');
  });
}

/**
 * Without a person the result is undefined, which adds nothing when spread. Null names become
 * undefined, so JSON leaves them out.
 */
const namesOf = (person: Person | undefined) =>
  person && {
    firstName: person.profile.firstName ?? undefined,
    lastName: person.profile.lastName ?? undefined,
  };
