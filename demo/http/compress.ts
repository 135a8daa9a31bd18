/** Compresses responses if the browser accepts it. */
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

export type Encoding = 'br' | 'gzip';

const COMPRESSIBLE_TYPE = /^text|json|svg|javascript|ttf|fontobject|wasm/;

/** Uses lower levels than the build, which are fast enough to compress each response. */
export const compressors: Record<Encoding, (body: Buffer) => Promise<Buffer>> = {
  br: body => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: body => promisify(gzip)(body),
};

export function chooseEncoding(request: Request, type: string): Encoding | undefined {
  if (!COMPRESSIBLE_TYPE.test(type)) return undefined;
  const accepted = request.headers.get('Accept-Encoding') ?? '';
  return (['br', 'gzip'] as const).find(encoding => new RegExp(`\\b${encoding}\\b`).test(accepted));
}

/** Only compresses the API's JSON. Media files are returned unchanged, because they support range requests. */
export async function compressJson(request: Request, response: Response): Promise<Response> {
  const type = response.headers.get('Content-Type') ?? '';
  if (!type.startsWith('application/json') || response.status === 206 || !response.body) return response;
  const headers = new Headers(response.headers);
  headers.append('Vary', 'Accept-Encoding');
  let body: Buffer = Buffer.from(await response.arrayBuffer());
  const encoding = chooseEncoding(request, type);
  if (encoding) {
    body = await compressors[encoding](body);
    headers.set('Content-Encoding', encoding);
    headers.delete('Content-Length');
  }
  return new Response(new Uint8Array(body), { status: response.status, headers });
}
