/**
 * Writes compressed copies (`name.br` and `name.gz`) of a build's files. They use the highest compression levels, which
 * are too slow for a server to apply per request.
 */
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const PACKED = /\.(m?js|css|json|svg|ttf|wasm)$/;
/** Not compressed, because operators edit these files in place, and a server would still send the old copy. */
const EDITABLE = /(^|[\\/])(app|manifest)\.json$/;

async function pack(path: string) {
  const body = await readFile(path);
  const [br, gz] = await Promise.all([
    promisify(brotliCompress)(body, {
      params: {
        [constants.BROTLI_PARAM_QUALITY]: constants.BROTLI_MAX_QUALITY,
        [constants.BROTLI_PARAM_SIZE_HINT]: body.length,
      },
    }),
    promisify(gzip)(body, { level: constants.Z_BEST_COMPRESSION }),
  ]);
  if (br.length < body.length) await writeFile(`${path}.br`, br);
  if (gz.length < body.length) await writeFile(`${path}.gz`, gz);
}

export async function packFiles(root: string) {
  const queue = (await readdir(root, { recursive: true })).filter(
    file => PACKED.test(file) && !EDITABLE.test(file),
  );
  const work = async () => {
    for (let file = queue.pop(); file; file = queue.pop()) await pack(join(root, file));
  };
  // Node.js compresses on four threads by default.
  await Promise.all(Array.from({ length: 4 }, work));
}
