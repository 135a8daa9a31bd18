/**
 * `trovane.errorMgr` handles the failures of backend calls that require a step from the user (more profile data, a new
 * password, the legal terms). It is loaded with the first failure.
 */
import { zura } from '../../app/zura';
import type { ApiError } from '../api/ApiError';
import type { ErrorContext } from '../api/serverExceptions';
import { authMgr } from '../session/authMgr';
import { InputRequiredExceptionHandler } from './InputRequiredExceptionHandler';
import { LegalNotificationNotConfirmedExceptionHandler } from './LegalNotificationNotConfirmedExceptionHandler';
import { PasswordRequiredExceptionHandler } from './PasswordRequiredExceptionHandler';
import { SessionInvalidExceptionHandler } from './SessionInvalidExceptionHandler';
import * as util from './util';

const handlers = [
  InputRequiredExceptionHandler,
  LegalNotificationNotConfirmedExceptionHandler,
  PasswordRequiredExceptionHandler,
  SessionInvalidExceptionHandler,
];

const findHandler = ({ type, identifier }: ApiError) =>
  handlers.find(handler => handler.type === type) ??
  handlers.find(handler => identifier !== undefined && handler.identifier === identifier);

export function handleError(error: ApiError, context: ErrorContext = {}): util.Handling {
  if (error.csrfToken) authMgr.setCsrfToken(error.csrfToken);
  const handler = findHandler(error);
  if (!handler) return util.skipHandling(error, context);

  prepareScreen();
  return handler.handleError(error, context);
}

/** While the app is starting, nothing is rendered yet: hides the spinner and applies the branch's colours. */
function prepareScreen() {
  void import('~/start/startSpinner').then(({ hideStartSpinner }) => hideStartSpinner());
  const branch = authMgr.getBranch();
  if (branch) void we.util.ui.applyTheming(branch);
}

const errorMgr = { handleError };

declare global {
  interface TrovaneErrors {
    util: typeof util;
  }
  interface Trovane {
    errorMgr?: typeof errorMgr;
    errors?: TrovaneErrors;
  }
}
zura.deploy('trovane.errors.util', () => util);
zura.deploy('trovane.errorMgr', () => errorMgr);
