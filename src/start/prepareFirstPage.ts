/**
 * Evaluates code of the first page while the discovery is on its way. The session may yet change, so none of these
 * modules may read it when it is evaluated. Whoever needs one imports it again, and reports a failure.
 */
export async function prepareFirstPage() {
  const { default: blocks } = await import(
    /* webpackMode: 'eager' */ '~/content/blocks/ContentBlockRegistry'
  );
  blocks.defineBlocks();
  await import(/* webpackMode: 'eager' */ '~/navigation/router/Router');
  if (location.pathname === '/') await import(/* webpackMode: 'eager' */ '~/news/feed/LegacyFeedPage');
}
