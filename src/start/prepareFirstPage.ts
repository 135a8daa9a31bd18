/**
 * Evaluates the first page's code while waiting for the discovery. The session can still change, so these modules must
 * not read it when evaluated. Failures are ignored here: the code that needs a module imports it again.
 */
export async function prepareFirstPage() {
  const { default: blocks } = await import(
    /* webpackMode: 'eager' */ '~/content/blocks/ContentBlockRegistry'
  );
  blocks.defineBlocks();
  await import(/* webpackMode: 'eager' */ '~/navigation/router/Router');
  if (location.pathname === '/') await import(/* webpackMode: 'eager' */ '~/news/feed/LegacyFeedPage');
}
