/**
 * Lets the start page ask for the start bundle and its style sheets together with the entry. Otherwise they would be
 * asked for only when the entry has arrived and run.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

/** A module below `src`, and a bundle as that module imports it. */
type LazyImport = [importer: string, request: string];

interface StartBundles {
  start: LazyImport;
  /** Not every device needs it: its links have no `rel` until `start/preloadHeader.ts` gives them one. */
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
      // Before it, none of the others can run.
      for (const { tag, attrs } of headTags) if (tag === 'script' && attrs) attrs.fetchpriority = 'high';
      return { headTags: [...headTags, ...links], bodyTags };
    });
  },
});
