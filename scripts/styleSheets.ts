/**
 * Emits each style sheet once, in one file per area, and keeps these files in a fixed order in the page. Otherwise the
 * order of equally specific rules would depend on the pages that were opened before.
 */
import type { RsbuildPlugin } from '@rsbuild/core';

/**
 * The files in cascade order. Each is loaded when one of its sheets is needed, so large folders that are rarely needed
 * have their own file. The last pattern that matches a sheet's path below `src` determines its file.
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

/** Linked in the start page, before all others. */
const IN_START_PAGE = /^ui\/(theme\/base|widgets\/controls\/controls)\.css/;

/** Returns the name of the file for a sheet. It starts with the file's position; packages are first. */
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
 * Serialised and run in the browser. Inserts the files before the `style` elements, so that the branch's theme and
 * styled components override equally specific rules.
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
