/** Adapts a request builder with the older interface, as an external host may have installed it. */
import { isFileHandle } from '../../runtime/FileHandle';
import { RuntimeFormData } from '../../runtime/RuntimeFormData';
import type { ApiCallOptions, BuiltRequest, RequestBuilder } from './RequestBuilder';

/** The members of a request builder that callers use. */
export type AnyRequestBuilder = Pick<RequestBuilder, 'version' | 'buildRequest'>;

type LegacyResult = BuiltRequest | { url: URL; request: Omit<BuiltRequest, 'url'> };
interface LegacyRequestBuilder {
  version?: number;
  /** Expects the body as `content`. */
  buildRequest(call: ApiCallOptions & { content?: unknown }): LegacyResult;
}

export class LegacyRequestBuilderAdapter implements AnyRequestBuilder {
  readonly version = 2;

  constructor(readonly inner: LegacyRequestBuilder) {}

  buildRequest(call: ApiCallOptions): BuiltRequest {
    const { body, ...rest } = call;
    if (!isFileHandle(body) && !RuntimeFormData.isRuntimeFormData(body))
      return flatten(this.inner.buildRequest({ ...call, content: body }));
    // An older builder does not support these bodies. Given a form, it adds no content headers.
    return { ...flatten(this.inner.buildRequest({ ...rest, content: new FormData() })), body };
  }
}

const flatten = (result: LegacyResult): BuiltRequest =>
  'request' in result && result.url ? { url: result.url, ...result.request } : (result as BuiltRequest);
