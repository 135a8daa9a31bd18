/** The promise-based REST client. The promise of an aborted call never settles. */
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import { askForTerms, reportEndedSession } from '../api/serverExceptions';
import { isSignedInAppRunning } from '../appPhase';
import { state } from '../session/state';
import { toErrorRecord } from './errorRecord';
import { HttpError, NetworkError } from './errors';
import type { ApiCallOptions, RequestBuilder } from './RequestBuilder';
import { readResponse } from './readResponse';
import { getRequestBuilder } from './requestBuilderStore';

export interface ApiClientOptions {
  baseUrl?: string;
  /** Used instead of the app-wide one. */
  requestBuilder?: RequestBuilder;
  /** Handles failures; the calls then resolve with undefined. */
  onError?: (error: Error) => void;
}

interface ClientCallOptions extends ApiCallOptions {
  /** Rejects on failure even if there is an `onError`. */
  disableDefaultErrorHandling?: boolean;
}

export class ApiClient {
  constructor(readonly apiOpts: ApiClientOptions = {}) {}

  /**
   * Looked up on each call, not in the constructor, so a long-lived client uses whatever builder
   * is current.
   */
  get requestBuilder(): RequestBuilder {
    return this.apiOpts.requestBuilder ?? getRequestBuilder();
  }

  get<T>(call: ClientCallOptions): Promise<T> {
    return this.call({ method: 'GET', ...call });
  }
  post<T>(call: ClientCallOptions): Promise<T> {
    return this.call({ method: 'POST', ...call });
  }
  put<T>(call: ClientCallOptions): Promise<T> {
    return this.call({ method: 'PUT', ...call });
  }
  delete<T>(call: ClientCallOptions): Promise<T> {
    return this.call({ method: 'DELETE', ...call });
  }

  async call<T>(call: ClientCallOptions): Promise<T> {
    // Read before the request, because the session may change while the answer is awaited; a
    // report must name the session that the call began with.
    const sessionID = state.session?.sessionID;
    // The client's `baseUrl` comes last and replaces one in `call`, even if it is undefined. An
    // error thrown while building stays outside the `try`, so it reaches the caller unchanged and
    // skips `onError`.
    const request = this.requestBuilder.buildRequest({ ...call, baseUrl: this.apiOpts.baseUrl });
    try {
      const response = await getRuntimeAdapter().fetch(request);
      // Without this `await`, a failure while reading the body would bypass the `catch`.
      return (await readResponse(response, call)) as T;
    } catch (failure) {
      // Code after an `await` of an aborted call, including `finally` blocks, never runs.
      if ((failure as Error | undefined)?.name === 'AbortError') return new Promise(() => {});
      const error = failure instanceof HttpError ? failure : new NetworkError(failure);
      const record = toErrorRecord(error);
      // Reporting does not end the handling: the call still fails below.
      if (record.type === 'SessionInvalidException') await reportEndedSession(sessionID);
      const needsTerms = record.type === 'LegalNotificationNotConfirmedException' && isSignedInAppRunning();
      // Starts over with a newly built request, and its result or failure becomes that of this
      // call. If the terms are declined, the error goes on to the caller or `onError`.
      if (needsTerms && (await askForTerms(record))) return this.call(call);
      if (call.disableDefaultErrorHandling) throw error;
      return this.handleError(error) as T;
    }
  }

  handleError(error: Error): void {
    // Thrown inside `call`, this rejects the caller's promise.
    if (!this.apiOpts.onError) throw error;
    this.apiOpts.onError(error);
  }
}
