/** The promise-based REST client. An aborted call never settles, so nobody may wait for it. */
import { getRuntimeAdapter } from '../../runtime/RuntimeAdapter';
import { reportEndedSession } from '../api/serverExceptions';
import { toErrorRecord } from './errorRecord';
import { HttpError, NetworkError } from './errors';
import type { ApiCallOptions, RequestBuilder } from './RequestBuilder';
import { readResponse } from './readResponse';
import { getRequestBuilder } from './requestBuilderStore';

export interface ApiClientOptions {
  baseUrl?: string;
  /** In place of the app-wide one. */
  requestBuilder?: RequestBuilder;
  /** Takes the failures; the calls then resolve with nothing. */
  onError?: (error: Error) => void;
}

interface ClientCallOptions extends ApiCallOptions {
  /** Failures reject, whether there is an `onError` or not. */
  disableDefaultErrorHandling?: boolean;
}

export class ApiClient {
  constructor(readonly apiOpts: ApiClientOptions = {}) {}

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
    const request = this.requestBuilder.buildRequest({ ...call, baseUrl: this.apiOpts.baseUrl });
    try {
      const response = await getRuntimeAdapter().fetch(request);
      return (await readResponse(response, call)) as T;
    } catch (failure) {
      if ((failure as Error | undefined)?.name === 'AbortError') return new Promise(() => {});
      const error = failure instanceof HttpError ? failure : new NetworkError(failure);
      if (toErrorRecord(error).type === 'SessionInvalidException') reportEndedSession();
      if (call.disableDefaultErrorHandling) throw error;
      return this.handleError(error) as T;
    }
  }

  handleError(error: Error): void {
    if (!this.apiOpts.onError) throw error;
    this.apiOpts.onError(error);
  }
}
