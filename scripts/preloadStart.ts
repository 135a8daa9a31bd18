/**
 * Lets the start page ask for the bundles that every start needs all at once. Otherwise each would be asked for only
 * when the one before it has arrived and run.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

/** A module below `src`, and a bundle as that module imports it. */
type LazyImport = [importer: string, request: string];

interface StartBundles {
  everywhere: LazyImport[];
  /** Needed a little later: they leave the line to the others and to the texts. */
  onDesktops: LazyImport[];
}

/** No script has told the device yet. A wrong guess only costs time: the app loads what it needs in any case. */
const withoutTouch = 'not all and (pointer: coarse)';

export const preloadStart = ({ everywhere, onDesktops }: StartBundles): RsbuildPlugin => ({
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
      const urgent = new Set(everywhere.flatMap(filesOf));
      const files = new Set([...urgent, ...onDesktops.flatMap(filesOf)]);
      const links = [...files].map(file => ({
        tag: 'link',
        attrs: {
          rel: 'preload',
          as: file.endsWith('.css') ? 'style' : 'script',
          href: `${assetPrefix}${file}`,
          ...(!urgent.has(file) && { fetchpriority: 'low', media: withoutTouch }),
        },
      }));
      // Before it, none of the others can run.
      for (const { tag, attrs } of headTags) if (tag === 'script' && attrs) attrs.fetchpriority = 'high';
      return { headTags: [...headTags, ...links], bodyTags };
    });
  },
});
