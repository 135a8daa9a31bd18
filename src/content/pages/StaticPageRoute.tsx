/** A content page of the newer generation. */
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
import { useInstallation, useMenuItemModel } from '~/navigation/routed/storeItems';
import { useAdminHeaderButtons } from '~/navigation/routed/useAdminHeaderButtons';
import { usePageBackground } from '~/navigation/usePageBackground';
import { StaticPageContent } from './StaticPageContent';
import './staticPage.css';

export function StaticPageRoute() {
  const { id = '' } = useRouteLocation().parameters;
  const menuItem = useMenuItemModel(id);
  const { result: item } = menuItem;
  const installation = useInstallation(item?.installationId);
  const isLoading = menuItem.isLoading || installation.isLoading;
  const isError = menuItem.isError || installation.isError;
  const refresh = async () => {
    await menuItem.refresh();
    await installation.refresh();
  };

  usePageIdentity({ id: 'staticPage' });
  usePageRefresh(refresh);
  const sides = useAdminHeaderButtons('page', item?.installationId);
  // The menu knows the page's width before its content arrives, so the frame does not change afterwards.
  const known = item?.raw ?? we.authMgr.getMenuItem(id);
  const backgroundClasses = usePageBackground(installation.result ?? known?.installation, known);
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

  if (isError) return <NotFoundRoute pluginId="page" refresh={refresh} />;
  return (
    <>
      <RoutePageHeader title={item?.title} {...sides} />
      {isLoading && <PageLoading pluginId="page" />}
      {!isLoading && installation.result && (
        <StaticPageContent installation={installation.result} refresh={refresh} />
      )}
    </>
  );
}
