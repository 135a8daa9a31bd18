/** The two errors with which a call of the REST client fails. */

/** The response has an error status, or it is a page or invalid JSON. */
export class HttpError extends Error {
  override name = 'HttpError';

  constructor(
    readonly method: string,
    readonly endpoint: string,
    readonly status: number,
    /**
     * The response's text, or the message of the JSON parser. Not part of `message`, as it may contain session data.
     */
    readonly body: string,
  ) {
    super(`${method} ${endpoint} failed with status ${status}`);
  }
}

/** The request did not reach the backend, or the response was incomplete. */
export class NetworkError extends Error {
  override name = 'NetworkError';

  constructor(cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}

export const isRequestError = (failure: unknown): failure is HttpError | NetworkError =>
  failure instanceof HttpError || failure instanceof NetworkError;
