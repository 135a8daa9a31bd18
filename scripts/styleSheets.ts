/**
 * Emits every style sheet once, in one file per area, and keeps these files in a fixed order in the page. So which
 * of two equally specific rules wins never depends on the pages that were open before.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

/**
 * The files in cascade order, each loaded when its first sheet is needed. A sheet goes to the last pattern that
 * matches its path below `src`. A folder that is large and rarely needed gets a line of its own.
 */
const FILES: [name: string, path: RegExp][] = [
  ['foundation', /^foundation\//],
  ['ui', /^ui\//],
  ['navigation', /^navigation\//],
  ['desktop', /^navigation\/desktop\//],
  ['signin', /^signin\//],
  ['content', /^content\//],
  ['widgets', /^content\/(blocks\/|plugins\/|widgets\/.+\/)/],
  ['news', /^news\//],
  ['post', /^news\/(posts|comments)\//],
  ['search', /^search\//],
  ['user', /^user\//],
  ['chat', /^chat\//],
  ['editor', /^editor\//],
];

/** The start page links these itself, before all others. */
const IN_START_PAGE = /^ui\/(theme\/base|widgets\/controls\/controls)\.css/;

/** The name of the file that a sheet is emitted in; it begins with the file's rank. Packages come first. */
function fileOf(sheet: string, root: string): string | undefined {
  const path = sheet.replaceAll('\\', '/');
  const packageName = /.*\/node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(path)?.[1];
  if (packageName) return `00-${packageName.replaceAll(/\W+/g, '-')}`;
  const source = path.slice(`${root}/src/`.length);
  const index = FILES.findLastIndex(([, pattern]) => pattern.test(source));
  if (index < 0 || IN_START_PAGE.test(source)) return undefined;
  return `${String(index + 1).padStart(2, '0')}-${FILES[index]?.[0]}`;
}

/**
 * Runs in the browser, from its source text. Files stand before the `style` elements, so that the branch's theme and
 * styled components win a tie against them.
 */
function insertInOrder(link: HTMLLinkElement) {
  const next = [...document.head.querySelectorAll('link[rel=stylesheet][href*="/async/"], style')].find(
    other => !(other instanceof HTMLLinkElement) || other.href > link.href,
  );
  document.head.insertBefore(link, next ?? null);
}

export const styleSheets = (): RsbuildPlugin => ({
  name: 'style-sheets',
  setup(api) {
    api.modifyRsbuildConfig((config, { mergeRsbuildConfig }) =>
      mergeRsbuildConfig(config, { tools: { cssExtract: { pluginOptions: { insert: insertInOrder } } } }),
    );
    api.modifyRspackConfig(({ optimization }) => {
      if (!optimization?.splitChunks) throw new Error('Style sheets need `splitChunks`.');
      optimization.splitChunks.cacheGroups = {
        ...optimization.splitChunks.cacheGroups,
        styleSheets: {
          type: 'css/mini-extract',
          chunks: 'async',
          enforce: true,
          priority: 100,
          name: module => fileOf(module.nameForCondition() ?? '', api.context.rootPath),
        },
      };
    });
  },
});
