/**
 * Removes `import.meta.url` from the PDF renderer, which only uses it in Node.js. The bundler would replace it with the
 * absolute path of the folder in which the app is built.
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
