/** Route of an external plugin. */
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { PageLoading } from '~/navigation/routed/PageLoading';
import { useRouteLocation } from '~/navigation/routed/RoutePageContext';
import { useInstallation, useMenuItemModel } from '~/navigation/routed/storeItems';
import { WebComponentPluginPage } from './WebComponentPluginPage';

/**
 * Loads the menu item, then its installation, and chooses the page to render from the plugin found
 * for them. The plugin is looked up by the installation's own `pluginID`; the id in the path is
 * only passed to the loading and not-found pages.
 */
function usePluginInstallation(menuItemId: string) {
  const menuItem = useMenuItemModel(menuItemId);
  const installation = useInstallation(menuItem.result?.installationId);
  const pluginId = installation.result?.pluginID;
  return {
    isLoading: menuItem.isLoading || installation.isLoading,
    isError: menuItem.isError || installation.isError,
    // Both reloads start together, and the promise rejects if either of them fails.
    refresh: () => Promise.all([menuItem.refresh(), installation.refresh()]),
    menuItem: menuItem.result,
    installation: installation.result,
    plugin: pluginId ? we.authMgr.getPlugin(pluginId) : undefined,
  };
}

export function PluginRoute() {
  const { pluginId, menuItemId = '' } = useRouteLocation().parameters;
  const { isLoading, isError, refresh, menuItem, installation, plugin } = usePluginInstallation(menuItemId);
  if (isLoading) return <PageLoading pluginId={pluginId} />;
  // Must come after the loading check, because the installation and the plugin are also missing
  // while the requests are running.
  if (isError || !installation || !plugin) return <NotFoundRoute pluginId={pluginId} refresh={refresh} />;
  if (!plugin.webcomponentPlugin) return <NotImplementedPluginPage />;
  return (
    <WebComponentPluginPage
      menuItem={menuItem}
      installation={installation}
      plugin={plugin}
      refresh={refresh}
    />
  );
}

/** For plugin developers, so it is not translated. */
const NotImplementedPluginPage = () => 'not implemented yet';
