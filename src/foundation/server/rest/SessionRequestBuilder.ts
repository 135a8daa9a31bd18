/** Adds the session's id and tokens and the app's identification to each request. */
import {
  type ApiCallOptions,
  type BuiltRequest,
  RequestBuilder,
  type RequestOptions,
} from './RequestBuilder';

/** Read for every request. Pass getters, so that requests use the current session. */
export interface SessionRequestOptions extends RequestOptions {
  readonly sessionId?: string | null;
  /** Sends the session id in a header, not in the path. */
  readonly sessionHeader?: boolean;
  /** The public area's token, used while nobody is signed in. */
  readonly publicAreaToken?: string | null;
  readonly csrfToken?: string | null;
  /** A new id each time it is read. */
  readonly requestId?: string;
  readonly withCredentials?: boolean;
  readonly trovaneApp?: string;
  readonly xTrovaneAppVersion?: string;
  readonly xTrovaneFeatures?: string;
}

export class SessionRequestBuilder extends RequestBuilder<SessionRequestOptions> {
  override buildRequest(call: ApiCallOptions): BuiltRequest {
    const request = super.buildRequest(call);
    const { url, headers } = request;
    const options = this.requestOptions;
    // A link in a record may point to any host. Only the backend receives the session and its tokens.
    if (url.origin !== new URL(options.baseUrl).origin) return request;
    const setHeader = (name: string, value: string | null | undefined) => value && headers.set(name, value);

    const { sessionId, publicAreaToken } = options;
    if (sessionId && options.sessionHeader) headers.set('Trovane-Session', sessionId);
    else if (sessionId) url.pathname += `;wesessid=${sessionId}`;
    if (publicAreaToken !== null && publicAreaToken !== undefined)
      url.searchParams.append('token', publicAreaToken);

    setHeader('Trovane-App', options.trovaneApp);
    setHeader('X-Trovane-App-Version', options.xTrovaneAppVersion);
    setHeader('X-Trovane-Features', options.xTrovaneFeatures);
    if (!['GET', 'HEAD', 'OPTIONS'].includes(request.method.toUpperCase()))
      setHeader('X-Csrf-Token', options.csrfToken);
    setHeader('X-Request-Id', options.requestId);
    if (options.withCredentials) request.credentials = 'include';
    return request;
  }
}
