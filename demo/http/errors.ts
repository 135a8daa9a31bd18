/** Error responses of the backend, with a status and an error record. */
import type { ErrorRecord } from '../../src/foundation/server/records';

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly record: ErrorRecord,
  ) {
    super(record.message);
  }
}

type Extended = ErrorRecord['extended'];

export const notFound = (what = 'entry') =>
  new Refusal(404, { type: 'NotFoundException', message: `There is no such ${what}.` });

export const accessDenied = (message = 'You do not have the right to do this.') =>
  new Refusal(403, { type: 'AccessDeniedException', message });

export const sessionInvalid = () =>
  new Refusal(401, {
    type: 'SessionInvalidException',
    message: 'Your session has ended. Please sign in again.',
  });

export const missingParameter = (parameterName: string) =>
  new Refusal(400, {
    type: 'MissingParameterException',
    message: `The parameter ${parameterName} is missing.`,
    extended: { parameterName },
  });

export const invalidParameter = (parameterName: string, cause?: string) =>
  new Refusal(400, {
    type: 'InvalidParameterException',
    identifier: 4003,
    message: `The value of ${parameterName} is not valid.`,
    extended: cause ? { parameterName, cause } : { parameterName },
  });

/** An error that clients identify by its number. */
export const numbered = (status: number, identifier: number, message: string, extended?: Extended) =>
  new Refusal(status, { type: 'ApiException', identifier, message, ...(extended && { extended }) });

/** An error that clients identify by its type. */
export const named = (status: number, type: string, message: string, extended?: Extended) =>
  new Refusal(status, { type, message, ...(extended && { extended }) });
