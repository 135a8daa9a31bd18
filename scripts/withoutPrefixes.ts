/** Leaves out the table of prefixes for style properties. It is never used, but every start would load it. */
import type { RsbuildPlugin } from '@rsbuild/core';

export const withoutPrefixes = (): RsbuildPlugin => ({
  name: 'without-prefixes',
  setup(api) {
    api.transform(
      { test: /styled-components[\\/].*stylis[\\/]src[\\/]Prefixer\.js$/ },
      () => 'export const prefix = value => value;',
    );
  },
});
