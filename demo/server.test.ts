import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { startDemo } from './server';

it('serves the app beside the backend: files, the start page for all other paths, nothing outside', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'demo-'));
  const distDir = join(folder, 'dist');
  await mkdir(join(distDir, 'src'), { recursive: true });
  await writeFile(join(distDir, 'index.html'), 'start page');
  await writeFile(join(distDir, 'src/app.json'), JSON.stringify({ options: { darkLoginScreen: true } }));
  await writeFile(join(folder, 'secret.txt'), 'secret');
  const demo = await startDemo({ distDir });
  try {
    const read = async (path: string) => (await fetch(demo.url + path)).text();
    expect(await read('/content/news/article/1')).toBe('start page');
    expect(await read('/%2e%2e%2fsecret.txt')).not.toContain('secret');
    expect(JSON.parse(await read('/src/app.json'))).toMatchObject({
      options: { darkLoginScreen: true },
      system: { baseURL: demo.url },
    });
    expect(JSON.parse(await read('/api/unknown')).type).toBe('NotFoundException');
  } finally {
    await demo.close();
    await rm(folder, { recursive: true });
  }
});
