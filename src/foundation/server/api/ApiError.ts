/** The record with which a call of `we.api` fails: a server exception, or a failure that the client detected. */
import type { ErrorRecord } from '../records';

/** Failures without a response from the backend. */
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
  /** The call was made when the app returned to the foreground; the message then has its own wording. */
  afterAppResume?: boolean;
  /** The app has repeated the call by itself, so the failure is not shown again. */
  isUnasked?: boolean;
}

/** The user or the app has cancelled the call. Callers ignore this. */
export const isAborted = (error: unknown): boolean =>
  (error as ApiError | null | undefined)?.type === ClientErrorType.aborted;
