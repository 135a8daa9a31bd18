/** Route of a content page. */
import { useRef } from 'react';
import { App } from '~/foundation/app/App';
import type { Installation } from '~/foundation/server/records';
import { selectInstallation } from '~/foundation/state/store/installations';
import { store } from '~/foundation/state/store/store';
import { HomeNotice } from '~/navigation/routed/HomeNotice';
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { PageLoading } from '~/navigation/routed/PageLoading';
import {
  usePageAttributes,
  usePageClasses,
  usePageIdentity,
  usePageRefresh,
  useRouteLocation,
} from '~/navigation/routed/RoutePageContext';
import { RoutePageHeader } from '~/navigation/routed/RoutePageHeader';
import { useLatestInstallation, useMenuItemModel } from '~/navigation/routed/storeItems';
import { useAdminHeaderButtons } from '~/navigation/routed/useAdminHeaderButtons';
import { usePageBackground } from '~/navigation/usePageBackground';
import type { RichText } from '../richText/RichText';
import { StaticPageContent } from './StaticPageContent';
import './staticPage.css';

/**
 * Renders a content page from two store entries: the menu item named in the route, then the
 * installation that this item points to. Their states are merged into one loading, error and gone
 * state, which decides between the content, the loading view, the sign-in notice and the not-found
 * page. The page hooks are called before the early returns, because React needs the same hooks in
 * the same order on each render.
 */
const getText = (installation?: Installation) => we.i18n.getContent(installation?.contents)?.content;

export function StaticPageRoute() {
  const { id = '' } = useRouteLocation().parameters;
  const menuItem = useMenuItemModel(id);
  const { result: item } = menuItem;
  const installation = useLatestInstallation(item?.installationId);
  const isLoading = menuItem.isLoading || installation.isLoading;
  // A missing installation counts as an error only once loading is over. Before that the result is
  // normally still empty, and the not-found page would flash up.
  const isError = menuItem.isError || installation.isError || (!isLoading && !installation.result);
  // The entry of a deleted page has no installation.
  const isGone = menuItem.isGone || installation.isGone || (!!item && !item.installationId);
  const richText = useRef<RichText>(null);
  // The text is read before the two reloads and compared with the one in the store afterwards. If
  // both are equal, the content has no reason to render again, so the widgets are told to refresh
  // themselves.
  const refresh = async () => {
    const former = getText(installation.result);
    await menuItem.refresh();
    await installation.refresh();
    // A changed text renders its widgets again anyway. Otherwise reload their data.
    const current = selectInstallation(store.getState(), item?.installationId);
    if (getText(current) === former) richText.current?.refreshWidgets();
  };

  usePageIdentity({ id: 'staticPage' });
  usePageRefresh(refresh);
  const sides = useAdminHeaderButtons('page', item?.installationId);
  // Use the page settings from the cached menu, so that the layout does not change when the content arrives.
  const known = item?.raw ?? we.authMgr.getMenuItem(id);
  const backgroundClasses = usePageBackground(installation.result ?? known?.installation, known);
  // The two item classes are undefined until the item is loaded. With item `m1` and installation
  // `i1` they become `plugin-m1` and `plugin-i1`.
  usePageClasses(
    [
      'staticPage',
      item && `plugin-${item.id}`,
      item?.installationId && `plugin-${item.installationId}`,
      ...backgroundClasses,
    ],
    !isError,
  );
  usePageAttributes({
    'data-menu-id': item?.id,
    'data-installation-id': item?.installationId,
    'data-space-id': item?.spaceId,
  });

  // Visitors may only have to sign in.
  if (isError && isGone && !App.isPublic)
    return (
      <HomeNotice pluginId="page" title={we.i18n.get('notfound.title')} text={we.i18n.get('menu.gone')} />
    );
  // A gone page ends here as well if `App.isPublic` is set, and so do errors that do not mean that
  // the page is gone.
  if (isError) return <NotFoundRoute pluginId="page" refresh={refresh} />;
  return (
    <>
      <RoutePageHeader title={item?.title} {...sides} />
      {isLoading && <PageLoading pluginId="page" />}
      {!isLoading && installation.result && (
        <StaticPageContent installation={installation.result} refresh={refresh} richTextRef={richText} />
      )}
    </>
  );
}
