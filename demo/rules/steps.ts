/**
 * The steps after a sign-in, before the app opens: setting a new password, completing the profile, and accepting the
 * legal terms. Requests fail with the exception of the first open step, which contains the session to complete it.
 */
import type { ErrorRecord, LinkParameter } from '../../src/foundation/server/records';
import { Refusal } from '../http/errors';
import { link } from '../http/links';
import type { DemoState, Person, Session } from '../state';
import { legalConfig } from '../views/branch';
import { ownUser } from '../views/people';

export type OpenStep = 'password' | 'profile' | 'legal';

export function openStep(state: DemoState, person: Person, session: Session): OpenStep | undefined {
  if (session.mustSetPassword || person.mustSetPassword) return 'password';
  if (missingInput(person, session).length) return 'profile';
  return needsConfirmation(state, person) ? 'legal' : undefined;
}

function needsConfirmation(state: DemoState, person: Person): boolean {
  if (!state.settings.legalConfirmation) return false;
  return state.legal.some(
    document =>
      document.confirmable &&
      !person.confirmed.some(done => done.id === document.id && done.majorVersion >= document.majorVersion),
  );
}

export function stepRefusal(state: DemoState, person: Person, session: Session, step: OpenStep): Refusal {
  const shared = { sessionID: session.id, csrfToken: session.csrfToken, user: ownUser(state, person) };
  const records: { [key in OpenStep]: () => ErrorRecord } = {
    password: () => ({
      type: 'PasswordRequiredException',
      identifier: 403042,
      message: 'Please set a new password.',
      ...shared,
    }),
    profile: () => ({
      type: 'InputRequiredException',
      identifier: 403010,
      message: 'Please complete your profile.',
      ref: `input-${person.id}`,
      links: { update: link('POST', '/api/users/me', inputParameters(person, session)) },
      ...shared,
    }),
    legal: () => ({
      type: 'LegalNotificationNotConfirmedException',
      identifier: 40325,
      message: 'Please accept the terms of use.',
      legalConfig: legalConfig(state),
      ...shared,
    }),
  };
  return new Refusal(403, records[step]());
}

export const missingInput = (person: Person, session: Session) => [
  ...new Set([...person.missingInput, ...(session.missingInput ?? [])]),
];

function inputParameters(person: Person, session: Session): { [name: string]: LinkParameter } {
  const known: { [name: string]: string | null | undefined } = {
    firstName: person.profile.firstName,
    lastName: person.profile.lastName,
  };
  return Object.fromEntries(
    missingInput(person, session).map(name => [
      name,
      { required: name !== 'emails/primary', ...(known[name] && { value: known[name] }) },
    ]),
  );
}
