/** Lets a request builder of an older interface version, as an outside host may have installed it, serve this app. */
import { isFileHandle } from '../../runtime/FileHandle';
import { RuntimeFormData } from '../../runtime/RuntimeFormData';
import type { ApiCallOptions, BuiltRequest, RequestBuilder } from './RequestBuilder';

/** What callers need of a builder, whoever installed it. */
export type AnyRequestBuilder = Pick<RequestBuilder, 'version' | 'buildRequest'>;

type LegacyResult = BuiltRequest | { url: URL; request: Omit<BuiltRequest, 'url'> };
interface LegacyRequestBuilder {
  version?: number;
  /** Takes the body under the name `content`. */
  buildRequest(call: ApiCallOptions & { content?: unknown }): LegacyResult;
}

export class LegacyRequestBuilderAdapter implements AnyRequestBuilder {
  readonly version = 2;

  constructor(readonly inner: LegacyRequestBuilder) {}

  buildRequest(call: ApiCallOptions): BuiltRequest {
    const { body, ...rest } = call;
    if (!isFileHandle(body) && !RuntimeFormData.isRuntimeFormData(body))
      return flatten(this.inner.buildRequest({ ...call, content: body }));
    // An older builder does not know these bodies; for a form it adds no headers of its own either.
    return { ...flatten(this.inner.buildRequest({ ...rest, content: new FormData() })), body };
  }
}

const flatten = (result: LegacyResult): BuiltRequest =>
  'request' in result && result.url ? { url: result.url, ...result.request } : (result as BuiltRequest);
