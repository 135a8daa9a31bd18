/** The two ways in which a call of the REST client fails. */

/** The backend answered with a status outside the success range, or with JSON that cannot be read. */
export class HttpError extends Error {
  override name = 'HttpError';

  constructor(
    readonly method: string,
    readonly endpoint: string,
    readonly status: number,
    /** The response's text, or what the JSON parser says. May hold session data, so it is no part of the message. */
    readonly body: string,
  ) {
    super(`${method} ${endpoint} failed with status ${status}`);
  }
}

/** The request did not reach the backend, or the response did not arrive whole. */
export class NetworkError extends Error {
  override name = 'NetworkError';

  constructor(cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}
