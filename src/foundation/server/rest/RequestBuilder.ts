/** Turns the description of a call into a request: URL with query, headers and encoded body. */
import { type FileHandle, isFileHandle } from '../../runtime/FileHandle';
import { RuntimeFormData } from '../../runtime/RuntimeFormData';
import type { UploadProgress } from './uploadInChunks';

export type QueryValue = string | number | boolean | null | undefined;
export type QueryParams = Record<string, QueryValue | QueryValue[]>;

export interface ApiCallOptions {
  method?: string;
  /** Appended to the base URL unchanged. */
  endpoint?: string;
  /** A path beginning with one "/" is appended to the builder's base URL, anything else replaces it. */
  baseUrl?: string;
  /** Empty, null and missing values are omitted. */
  queryParams?: QueryParams;
  /** Sent only with POST and PUT. */
  body?: unknown;
  headers?: HeadersInit;
  signal?: AbortSignal;
  /** For files and forms. The native shell does not report progress. */
  onUploadProgress?: (progress: UploadProgress) => void;
}

export interface BuiltRequest {
  method: string;
  url: URL;
  headers: Headers;
  body?: string | FormData | RuntimeFormData | FileHandle;
  signal?: AbortSignal;
  credentials?: RequestCredentials;
  onUploadProgress?: (progress: UploadProgress) => void;
}

export interface RequestOptions {
  readonly baseUrl: string;
}

const isUpload = (body: unknown): body is FormData | RuntimeFormData | FileHandle =>
  body instanceof FormData || RuntimeFormData.isRuntimeFormData(body) || isFileHandle(body);

export class RequestBuilder<Options extends RequestOptions = RequestOptions> {
  /** Interface version, which identifies bundles built against an older one. */
  readonly version: number = 2;

  constructor(readonly requestOptions: Options) {}

  buildUrl({
    baseUrl,
    endpoint = '',
    queryParams,
  }: Pick<ApiCallOptions, 'baseUrl' | 'endpoint' | 'queryParams'>) {
    let base = this.requestOptions.baseUrl;
    if (baseUrl) base = /^\/[^/]/.test(baseUrl) ? base + baseUrl : baseUrl;
    const url = new URL(base + endpoint);
    if (queryParams) appendQuery(url, queryParams);
    return url;
  }

  buildRequest({ method = 'GET', headers, body, signal, ...address }: ApiCallOptions): BuiltRequest {
    const request: BuiltRequest = {
      method,
      url: this.buildUrl(address),
      signal,
      headers: new Headers(headers),
    };
    if (!['POST', 'PUT'].includes(method.toUpperCase())) return request;
    if (isUpload(body)) return { ...request, body, onUploadProgress: address.onUploadProgress };
    for (const name of ['Accept', 'Content-Type'])
      if (!request.headers.has(name)) request.headers.set(name, 'application/json');
    const isForm = request.headers.get('Content-Type')?.startsWith('application/x-www-form-urlencoded');
    if (body) request.body = isForm ? String(new URLSearchParams(toFormFields(body))) : JSON.stringify(body);
    return request;
  }
}

/** A list becomes several fields of the same name, an object becomes JSON; null and missing values are omitted. */
export const toFormFields = (values: object): [name: string, value: string][] =>
  Object.entries(values).flatMap(([name, value]) =>
    [value]
      .flat()
      .filter(entry => entry !== null && entry !== undefined)
      .map((entry): [string, string] => [
        name,
        typeof entry === 'object' ? JSON.stringify(entry) : String(entry),
      ]),
  );

function appendQuery(url: URL, params: QueryParams) {
  for (const name of Object.keys(params).sort()) {
    const value = params[name];
    if (value === null || value === undefined || value === '') delete params[name];
    else
      for (const entry of Array.isArray(value) ? value : [value])
        url.searchParams.append(name, String(entry));
  }
}
