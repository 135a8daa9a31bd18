/** Adds pull-to-refresh to pages that can reload, on touch devices. */
import type { Page } from '../page';

const canPull = (page: Page) =>
  we.touch &&
  page.refreshOnPull &&
  page.content &&
  !page.pullToRefresh &&
  !page.disablePullToRefresh &&
  !page.requiresNativeView;

export async function setUpPullToRefresh(page: Page) {
  if (!canPull(page)) return;
  const { PullToRefresh } = await import(
    /* webpackMode: 'eager' */ '~/ui/widgets/pullToRefresh/PullToRefresh'
  );
  // The import yields, so a parallel call may have added an instance, or the page may have lost
  // its content. Without this second check, two instances could share one element.
  if (!canPull(page)) return;
  page.pullToRefresh = new PullToRefresh(page.content as HTMLElement, {
    ...page.pullToRefreshOptions,
    callback: byUser => page.refreshOnPull?.(byUser),
  });
}

export function disposePullToRefresh(page: Page) {
  page.pullToRefresh?.dispose();
  // Clearing it lets canPull accept the page again.
  page.pullToRefresh = null;
}
