/**
 * The PDF renderer reads `import.meta.url` in its code for Node.js, which no browser runs. The bundler would replace it by
 * the absolute path of the build's folder.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

export const withoutBuildPath = (): RsbuildPlugin => ({
  name: 'without-build-path',
  setup(api) {
    api.transform({ test: /pdfjs-dist[\\/].*pdf\.mjs$/ }, ({ code }) =>
      code.replaceAll('import.meta.url', "''"),
    );
  },
});
