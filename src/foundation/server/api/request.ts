/** Shorthands for the calls that the methods of `we.api` consist of. */
import { Deferred } from '../../app/Deferred';
import { path } from '../rest/path';
import type { ApiError } from './ApiError';
import { type ApiCall, type ApiCallParams, call } from './call';

type Address = string | (() => string);

/** A path with ids: at`posts/${id}/likes`. The call fails when an id would change the path. */
export const at =
  (texts: TemplateStringsArray, ...ids: string[]): (() => string) =>
  () =>
    path(texts, ...ids);

const method =
  (type: string) =>
  <T = null>(address: Address, params?: object | null, callParams?: ApiCallParams): ApiCall<T> => {
    let name: string;
    try {
      name = typeof address === 'string' ? address : address();
    } catch (error) {
      const failure = { type: 'NotFoundException', message: (error as Error).message };
      return new Deferred<T, ApiError>().reject(failure).promise();
    }
    return call<T>(name, params, { ...callParams, type });
  };

export const get = method('GET');
export const post = method('POST');
export const put = method('PUT');
export const remove = method('DELETE');

/** A result that needs no request. */
export const answer = <T>(value: T): ApiCall<T> =>
  (new Deferred<unknown, ApiError>().resolve(value) as Deferred<T, ApiError>).promise();

export interface PageRange {
  limit?: number;
  offset?: number;
}
