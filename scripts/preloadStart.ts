/**
 * Adds preload links for the start bundle and its style sheets to the start page. Otherwise they would only be
 * requested after the entry script has been loaded and run.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

/** A module below `src`, and the specifier of its lazy import. */
type LazyImport = [importer: string, request: string];

interface StartBundles {
  start: LazyImport;
  /** Not needed on all devices, so its links have no `rel` until `start/preloadHeader.ts` adds it. */
  componentHeader: LazyImport;
}

export const preloadStart = ({ start, componentHeader }: StartBundles): RsbuildPlugin => ({
  name: 'preload-start',
  apply: 'build',
  setup(api) {
    api.modifyHTMLTags(({ headTags, bodyTags }, { compilation, assetPrefix, filename }) => {
      if (filename !== 'index.html') return { headTags, bodyTags };

      const filesOf = ([importer, wanted]: LazyImport): string[] => {
        const bundle = compilation.chunkGroups.find(({ origins }) =>
          origins.some(({ module, request }) => {
            const file = (module as { resource?: string } | undefined)?.resource;
            return request === wanted && file?.replaceAll('\\', '/').endsWith(`/src/${importer}`);
          }),
        );
        if (!bundle)
          throw new Error(`"${importer}" no longer imports "${wanted}", which the start preloads.`);
        return bundle.getFiles().filter(file => /\.(js|css)$/.test(file));
      };
      const urgent = filesOf(start);
      const links = [...new Set([...urgent, ...filesOf(componentHeader)])].map(file => ({
        tag: 'link',
        attrs: {
          as: file.endsWith('.css') ? 'style' : 'script',
          href: `${assetPrefix}${file}`,
          ...(urgent.includes(file)
            ? { rel: 'preload' }
            : { 'data-component-header': true, fetchpriority: 'low' }),
        },
      }));
      // The entry script has to run before all others.
      for (const { tag, attrs } of headTags) if (tag === 'script' && attrs) attrs.fetchpriority = 'high';
      return { headTags: [...headTags, ...links], bodyTags };
    });
  },
});
