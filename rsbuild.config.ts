/** The build of the app: a small entry script, bundles that are loaded when first needed, and static files. */
import { basename } from 'node:path';
import { defineConfig } from '@rsbuild/core';
import { pluginReact } from '@rsbuild/plugin-react';
import { buildInfo } from './scripts/buildInfo';
import { iconFontURL, textHashes } from './scripts/contentHashes';
import { listDependencies } from './scripts/listDependencies';
import { preloadStart } from './scripts/preloadStart';
import { staticDir } from './scripts/staticDir';
import { styleSheets } from './scripts/styleSheets';
import { withoutBuildPath } from './scripts/withoutBuildPath';
import { withoutPrefixes } from './scripts/withoutPrefixes';

const withGallery = process.env.GALLERY === 'true';
const distDir = process.env.DIST_DIR ?? 'dist';

/** Source maps contain the whole source, so those of a production build are written to a separate folder. */
const isDelivered = (env: string) => env === 'production' && !withGallery;
const sourceMapKind = (env: string) => {
  if (env !== 'production') return 'cheap-module-source-map';
  return isDelivered(env) ? 'hidden-source-map' : 'source-map';
};

export default defineConfig(({ env }) => ({
  plugins: [
    pluginReact({ fastRefresh: false }),
    styleSheets(),
    withoutBuildPath(),
    withoutPrefixes(),
    listDependencies(),
    preloadStart({
      start: ['start/entry.ts', './boot'],
      componentHeader: ['navigation/shell/header/componentHeader.ts', './ReworkedHeader'],
    }),
  ],
  source: {
    define: {
      'process.env.BUILD_INFO': JSON.stringify(JSON.stringify(buildInfo())),
      'process.env.ICON_FONT_URL': JSON.stringify(iconFontURL()),
      'process.env.TEXT_HASHES': JSON.stringify(JSON.stringify(textHashes())),
    },
    entry: { index: './src/start/entry.ts', ...(withGallery && { gallery: './src/gallery/index.ts' }) },
  },
  html: {
    template: ({ entryName }) =>
      entryName === 'gallery' ? './src/gallery/index.html' : './src/start/index.html',
    templateParameters: {
      iconFontURL: iconFontURL(),
      // The folder from which the phone shell serves its bridge scripts. Empty in a browser.
      bridgeFolder: process.env.BRIDGE_FOLDER ?? '',
      backendHost: process.env.BACKEND_HOST ?? '',
    },
    inject: false,
    // The template has its own. Rsbuild's viewport tag would allow zooming and ignore `viewport-fit=cover`.
    meta: { charset: false, viewport: false },
    scriptLoading: 'defer',
  },
  server: {
    publicDir: [
      { name: 'public', copyOnBuild: true },
      { name: staticDir(), copyOnBuild: true, watch: true },
    ],
  },
  output: {
    distPath: { root: distDir },
    overrideBrowserslist: [
      'chrome >= 117',
      'edge >= 117',
      'firefox >= 121',
      'safari >= 16.4',
      'ios_saf >= 16.4',
    ],
    sourceMap: { js: sourceMapKind(env) },
  },
  performance: {
    printFileSize: false,
    chunkSplit: {
      strategy: 'custom',
      splitChunks: {
        // The start bundle is not split: this needs only one request, and compresses better.
        chunks: chunk => !chunk.canBeInitial() && chunk.name !== 'start',
        cacheGroups: {
          // Every component needs all of these.
          components: {
            test: /node_modules[\\/](react|react-dom|scheduler|styled-components|@emotion[\\/]is-prop-valid)[\\/](?!.*jsx-runtime)/,
            name: 'components',
            enforce: true,
          },
          // Components that read the query cache or the store are inside providers that need all of these.
          queries: {
            test: /node_modules[\\/](@tanstack[\\/](react-)?query|react-redux)/,
            name: 'queries',
            enforce: true,
          },
        },
      },
    },
  },
  tools: {
    rspack: {
      // Short names of exports make the first bundles 1.2 kB smaller.
      ...(env === 'production' && { optimization: { mangleExports: 'size' } }),
      output: {
        chunkLoadTimeout: 120_000,
        crossOriginLoading: false,
        ...(isDelivered(env) && { sourceMapFilename: `../${basename(distDir)}-maps/[file].map` }),
      },
      // The date picker looks for an optional time zone package, which the app does not use.
      ignoreWarnings: [{ module: /react-datepicker/, message: /Dynamic module path/ }],
    },
  },
}));
