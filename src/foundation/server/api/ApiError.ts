/** The record with which a call of `we.api` fails: a server exception, or a failure the facade noticed itself. */
import type { ErrorRecord } from '../records';

/** Failures without a response of the backend's own. Callers ignore the first one. */
export const ClientErrorType = {
  aborted: 'req-abort-by-user',
  badConnection: 'req-abort-bad-connection',
  serverDown: 'req-abort-server-down',
  unknown: 'unknown-error',
} as const;

export interface ApiError extends Partial<ErrorRecord> {
  type: string;
  fileFormat?: string;
  /** Fills the placeholders of the message. */
  input?: unknown;
  /** The call was made when the app came back to the front: the message is worded for that. */
  afterAppResume?: boolean;
}
