import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { expect, it } from 'vitest';
import { startDemo } from './server';

it('serves the app beside the backend: files, the start page for all other paths, nothing outside', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'demo-'));
  const distDir = join(folder, 'dist');
  await mkdir(join(distDir, 'src'), { recursive: true });
  await writeFile(join(distDir, 'index.html'), 'start page');
  await writeFile(join(distDir, 'src/app.json'), JSON.stringify({ options: { darkLoginScreen: true } }));
  await writeFile(join(distDir, 'code.js'), 'as it is');
  await writeFile(join(distDir, 'code.js.gz'), gzipSync('packed by the build'));
  await writeFile(join(folder, 'secret.txt'), 'secret');
  const demo = await startDemo({ distDir });
  try {
    const read = async (path: string) => (await fetch(demo.url + path)).text();
    expect(await read('/content/news/article/1')).toBe('start page');
    expect(await read('/admin/plugin/news/1')).toContain('Back to the app');
    expect(await read('/%2e%2e%2fsecret.txt')).not.toContain('secret');
    expect(JSON.parse(await read('/src/app.json'))).toMatchObject({
      options: { darkLoginScreen: true },
      system: { baseURL: demo.url },
    });
    expect(JSON.parse(await read('/api/unknown')).type).toBe('NotFoundException');

    const policy = (await fetch(demo.url)).headers.get('Content-Security-Policy');
    expect(policy).toMatch(/; script-src 'self' (?!.*'unsafe-eval')[^;']+;/);

    const get = (path: string, headers = {}) =>
      fetch(demo.url + path, { headers: { 'Accept-Encoding': 'gzip', ...headers } });
    const etag = (await get('/src/app.json')).headers.get('ETag');
    expect([
      await (await get('/code.js')).text(),
      (await get('/auth/discover')).headers.get('Content-Encoding'),
      (await get('/src/app.json', { 'If-None-Match': etag })).status,
    ]).toEqual(['packed by the build', 'gzip', 304]);
  } finally {
    await demo.close();
    await rm(folder, { recursive: true });
  }
});
