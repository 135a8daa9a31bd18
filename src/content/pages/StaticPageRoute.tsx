/** Route of a content page. */
import { useRef } from 'react';
import type { Installation } from '~/foundation/server/records';
import { selectInstallation } from '~/foundation/state/store/installations';
import { store } from '~/foundation/state/store/store';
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

const getText = (installation?: Installation) => we.i18n.getContent(installation?.contents)?.content;

export function StaticPageRoute() {
  const { id = '' } = useRouteLocation().parameters;
  const menuItem = useMenuItemModel(id);
  const { result: item } = menuItem;
  const installation = useLatestInstallation(item?.installationId);
  const isLoading = menuItem.isLoading || installation.isLoading;
  // The entry of a deleted page has no installation.
  const isGone = !isLoading && !installation.result;
  const isError = menuItem.isError || installation.isError || isGone;
  const richText = useRef<RichText>(null);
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
        <StaticPageContent installation={installation.result} refresh={refresh} richTextRef={richText} />
      )}
    </>
  );
}
