/** `npm run dev`: serves the app with live reload, the gallery at /gallery, and the demo backend. */
import { watch } from 'node:fs';
import { createRsbuild, loadConfig, mergeRsbuildConfig } from '@rsbuild/core';
import { startDemo } from '../demo/server';
import { buildAssets } from './assets';
import { buildTexts } from './buildTexts';
import { checkPort } from './checkPort';
import { staticDir } from './staticDir';

const port = Number(process.env.PORT ?? 4000);
const host = process.env.HOST ?? 'localhost';
await checkPort(port, host, 'npm run dev');

process.env.GALLERY = 'true';
process.env.DIST_DIR = '.cache/dev';
await buildAssets();
const backend = await startDemo({
  port: 0,
  distDir: '.cache/dev',
  publicURL: `http://${host}:${port}`,
  announce: true,
});
const { content } = await loadConfig({ envMode: 'development' });
const backendPaths = ['/api', '/auth', '/tracking', '/media', '/demo', '/src/app.json'];
const rsbuild = await createRsbuild({
  config: mergeRsbuildConfig(content, {
    server: {
      host,
      port,
      strictPort: true,
      historyApiFallback: true,
      proxy: backendPaths.map(path => ({ pathFilter: path, target: backend.url })),
    },
  }),
});
await rsbuild.startDevServer();

// The development server reloads the page when the text bundles change.
let rebuild: NodeJS.Timeout | undefined;
watch('resources', () => {
  clearTimeout(rebuild);
  rebuild = setTimeout(() => buildTexts(staticDir()).catch(error => console.error(error.message)), 100);
});
