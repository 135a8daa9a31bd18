/** Sends picked files through the phone shell, which reads them from the device itself. */
import type { BuiltRequest } from '../../server/rest/RequestBuilder';
import type { RuntimeResponse } from '../RuntimeAdapter';
import { RuntimeFormData } from '../RuntimeFormData';
import { shellModule, type UploadFile, type UploadRequest } from '../shell';
import { NativeFileHandle } from './NativeFileHandle';

const TIMEOUT = 3_600_000;

type UploadBody = NativeFileHandle | RuntimeFormData;
type Content = Pick<UploadRequest, 'data' | 'files' | 'fileUploadMethod'>;

/** Whether only the shell can send this body. */
export function holdsNativeFile(body: unknown): body is UploadBody {
  if (!RuntimeFormData.isRuntimeFormData(body)) return NativeFileHandle.isNativeFileHandle(body);
  return [...body.data.values()].some(values => [...values].some(NativeFileHandle.isNativeFileHandle));
}

function getContent(body: UploadBody): Content {
  if (RuntimeFormData.isRuntimeFormData(body)) return getFormContent(body);
  const { nativeFile, uploadMethod } = body;
  if (uploadMethod === 'raw')
    return { data: {}, files: [{ ...nativeFile, name: 'file' }], fileUploadMethod: 'raw' };
  return { data: {}, files: [{ ...nativeFile, name: uploadMethod.fieldName }] };
}

function getFormContent(form: RuntimeFormData): Content {
  const data: Record<string, string> = {};
  const files: UploadFile[] = [];
  form.forEach((value, name) => {
    if (NativeFileHandle.isNativeFileHandle(value)) files.push({ ...value.nativeFile, name });
    else if (typeof value !== 'string')
      throw new Error(`The native bridge cannot send the content of "${name}" together with a native file.`);
    else if (Object.hasOwn(data, name))
      throw new Error(`The native bridge cannot send several form values with the same key "${name}".`);
    else data[name] = value;
  });
  return { data, files };
}

const answer = (status: number, body: string, headers?: Record<string, string>): RuntimeResponse => ({
  status,
  headers: new Headers(headers),
  text: async () => body,
});

/**
 * Resolves for error statuses too. Rejects when the backend could not be reached, as `fetch` does, and when the request
 * is aborted; the upload itself then continues.
 */
export async function uploadNatively(request: BuiltRequest, body: UploadBody): Promise<RuntimeResponse> {
  const url = request.url.href;
  const content = getContent(body);
  return new Promise((resolve, reject) => {
    const settle = (status: number, text = '', responseHeaders?: Record<string, string>) => {
      if (request.signal?.aborted) reject(new DOMException(`request to ${url} was aborted`, 'AbortError'));
      else if (status >= 100) resolve(answer(status, text, responseHeaders));
      else reject(new TypeError(`request to ${url} got no response`));
    };
    shellModule('http').request({
      ...content,
      method: request.method,
      url,
      headers: Object.fromEntries(new Headers(request.headers)),
      timeout: TIMEOUT,
      onSuccess: (text, headers) => settle(200, text, headers),
      onError: ({ statusCode, content: text }) => settle(Number.parseInt(String(statusCode), 10), text),
    });
  });
}
