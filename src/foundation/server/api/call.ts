/**
 * The function behind every method of `we.api`: it sends a request in the current session and returns a deferred that
 * fails with an `ApiError`.
 */
import { Deferred, type DeferredPromise } from '../../app/Deferred';
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import { retrying } from '../../runtime/retryLoads';
import { isSignedInAppRunning } from '../appPhase';
import type { SessionInfo } from '../records';
import { toErrorRecord } from '../rest/errorRecord';
import { type BuiltRequest, type QueryParams, RequestBuilder, toFormFields } from '../rest/RequestBuilder';
import { readResponse } from '../rest/readResponse';
import { getRequestBuilder } from '../rest/requestBuilderStore';
import { SessionRequestBuilder, type SessionRequestOptions } from '../rest/SessionRequestBuilder';
import { authMgr } from '../session/authMgr';
import type { HeldSession } from '../session/state';
import { type ApiError, ClientErrorType } from './ApiError';
import { handleServerException } from './serverExceptions';

export interface ApiCallParams {
  type?: 'GET' | 'POST' | 'PUT' | 'DELETE' | (string & {});
  /** The part between the base URL and the method name, ending in "/"; by default "api/". */
  apiPath?: string;
  apiMethodName?: string;
  /** By default the backend's. */
  baseURL?: string;
  /** The method name is the whole URL. */
  absoluteURL?: boolean;
  /** Sends neither session id nor tokens. */
  skipSession?: boolean;
  contentType?: string;
  headers?: Record<string, string>;
  /** If false, the caller handles a session in the response itself. */
  sessionProcessing?: boolean;
}

/** Parameters of the call, or form data. The two below control the session and are never sent. */
export interface CallOptions {
  /** Runs the call in this session instead of the current one. */
  sessionID?: string;
  /** Sends no token of the public area. */
  skipToken?: boolean;
}

export type ApiCall<T> = DeferredPromise<T, ApiError>;

const pendingCalls = new WeakMap<object, () => void>();

/** The last parameter is unused; older callers still pass it. */
export function call<T = unknown>(
  apiMethodName: string,
  callOpts?: object | null,
  callParams: ApiCallParams = {},
  _unused?: boolean,
): ApiCall<T> {
  const context = {
    callParams: { type: 'GET', apiPath: 'api/', ...callParams, apiMethodName },
    callOpts,
    sessionID: authMgr.getSessionID(),
  };
  const { isUnasked } = retrying;
  const result = new Deferred<unknown, ApiError>();
  const aborter = new AbortController();
  const promise = result.promise();
  pendingCalls.set(promise, () => {
    result.reject({ type: ClientErrorType.aborted });
    aborter.abort();
  });

  const succeed = (answer: unknown) => {
    if (result.state() !== 'pending') return;
    if (callParams.sessionProcessing !== false && isSessionInfo(answer) && mayAdopt(answer))
      adoptSession(answer);
    result.resolve(answer);
  };
  const fail = (failure: unknown) => {
    if (result.state() !== 'pending') return;
    const error = toErrorRecord(failure);
    if (isUnasked) error.isUnasked = true;
    if ((Object.values(ClientErrorType) as string[]).includes(error.type)) result.reject(error);
    else
      handleServerException(
        error,
        context,
        value => result.resolve(value),
        reason => result.reject(reason),
      );
  };
  send(context.callParams, callOpts, aborter.signal).then(succeed, fail);
  return promise as ApiCall<T>;
}

/** Returns null, to be assigned to the variable that held the call. A finished call is left alone. */
export function abortCall(pending?: object | null): null {
  if (pending) pendingCalls.get(pending)?.();
  return null;
}

/** Only session responses have both of these members. */
export const isSessionInfo = (answer: unknown): answer is SessionInfo =>
  typeof answer === 'object' && !!answer && 'versions' in answer && 'app' in answer;

/** The running app stays its user's, also after the session has ended: there may be something to save. */
const mayAdopt = ({ user }: SessionInfo) => !isSignedInAppRunning() || user?.id === authMgr.getUserId();

export function adoptSession(answer: HeldSession) {
  authMgr._applySessionInfo(answer);
  if (answer.user) authMgr.forgetOpenSteps();
}

async function send(callParams: ApiCallParams, callOpts: object | null | undefined, signal: AbortSignal) {
  const request = buildRequest(callParams, callOpts, signal);
  const response = await getRuntimeAdapter().fetch(request);
  return readResponse(response, { method: request.method, endpoint: callParams.apiMethodName });
}

function buildRequest(
  callParams: ApiCallParams,
  callOpts: object | null | undefined,
  signal: AbortSignal,
): BuiltRequest {
  const { type: method = 'GET', apiPath, apiMethodName, absoluteURL, baseURL, contentType } = callParams;
  const headers: Record<string, string> = { ...callParams.headers };
  const hasBody = /^(POST|PUT)$/i.test(method);
  const isPlain = !callOpts || [Object.prototype, null].includes(Object.getPrototypeOf(callOpts));
  const isMultipart = !!contentType?.startsWith('multipart/form-data');
  // The runtime sets the type of a multipart body, since it chooses the boundary.
  if (hasBody && isPlain && contentType && !isMultipart) headers['Content-Type'] = contentType;

  const { sessionID, skipToken, ...params } = (isPlain ? { ...callOpts } : {}) as CallOptions;
  const plainBody = isMultipart ? toFormData(params) : callOpts && params;
  return builderFor(callParams, { sessionID, skipToken }).buildRequest({
    method,
    signal,
    headers,
    baseUrl: absoluteURL ? apiMethodName : baseURL,
    endpoint: absoluteURL ? '' : `/${apiPath}${apiMethodName}`,
    ...(hasBody ? { body: isPlain ? plainBody : callOpts } : { queryParams: params as QueryParams }),
  });
}

function toFormData(params: object): FormData {
  const form = new FormData();
  for (const [name, value] of toFormFields(params)) form.append(name, value);
  return form;
}

/** The app-wide request builder, with changes for calls outside the current session. */
function builderFor(
  { skipSession, absoluteURL }: ApiCallParams,
  { sessionID, skipToken }: CallOptions,
): RequestBuilder {
  const builder = getRequestBuilder();
  if (skipSession && absoluteURL) return new RequestBuilder({ baseUrl: '' });
  if (!skipSession && !sessionID && !skipToken) return builder;

  const options: SessionRequestOptions = { ...builder.requestOptions };
  const changes = skipSession
    ? { sessionId: undefined, csrfToken: undefined, withCredentials: false }
    : { sessionId: sessionID ?? options.sessionId };
  return new SessionRequestBuilder({ ...options, ...changes, publicAreaToken: undefined });
}
