/** `npm run dev`: the app with live reload and the gallery at /gallery, in front of the demo backend. */
import { createRsbuild, loadConfig, mergeRsbuildConfig } from '@rsbuild/core';
import { startDemo } from '../demo/server';
import { buildAssets } from './assets';

const port = Number(process.env.PORT ?? 4000);

process.env.GALLERY = 'true';
process.env.DIST_DIR = '.cache/dev';
await buildAssets();
const backend = await startDemo({
  port: 0,
  distDir: '.cache/dev',
  publicURL: `http://localhost:${port}`,
  announce: true,
});
const { content } = await loadConfig({ envMode: 'development' });
const backendPaths = ['/api', '/auth', '/tracking', '/media', '/demo', '/src/app.json'];
const rsbuild = await createRsbuild({
  config: mergeRsbuildConfig(content, {
    server: {
      port,
      strictPort: true,
      historyApiFallback: true,
      proxy: backendPaths.map(path => ({ pathFilter: path, target: backend.url })),
    },
  }),
});
await rsbuild.startDevServer();
