/** A plugin whose page is a custom element, defined by the plugin's own script. */
import { createElement, useEffect } from 'react';
import type { Installation, Plugin } from '~/foundation/server/records';
import { loadScript } from '~/foundation/state/dom/loadScript';
import type { MenuItem } from '~/navigation/menus/MenuItem';
import { NotFoundRoute } from '~/navigation/routed/NotFoundRoute';
import { usePageAttributes, usePageClasses } from '~/navigation/routed/RoutePageContext';
import { RoutePageHeader } from '~/navigation/routed/RoutePageHeader';
import { usePageBackground } from '~/navigation/usePageBackground';
import { toPlainText } from '~/ui/util/text/plainText';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';

/**
 * Renders a plugin as a custom element. The outer component handles a missing client
 * configuration; the inner one loads the bundle and creates the element named by `tags.client`.
 * The element may be rendered before its script has run, since browsers upgrade existing elements
 * as soon as their tag is defined. Because of the split, the inner component can rely on `client`
 * and call its hooks unconditionally.
 */
interface WebComponentPluginPageProps {
  menuItem?: MenuItem;
  installation: Installation;
  plugin: Plugin;
  refresh: () => unknown;
}

export function WebComponentPluginPage({ plugin, refresh, ...props }: WebComponentPluginPageProps) {
  const client = plugin.webcomponentConfigs?.Client;
  // Reporting in an effect keeps it out of the render, and further renders with the same `client`
  // do not report again.
  useEffect(() => {
    if (!client) reportError(new Error('Configuration error, client webcomponentConfig is undefined.'));
  }, [client]);
  if (!client) return <NotFoundRoute pluginId={plugin.id} refresh={refresh} />;
  return <WebComponent {...props} plugin={plugin} client={client} />;
}

interface WebComponentProps extends Omit<WebComponentPluginPageProps, 'refresh'> {
  /**
   * Both `webcomponentConfigs` and its `Client` are optional, so undefined has to be removed at
   * each level.
   */
  client: NonNullable<NonNullable<Plugin['webcomponentConfigs']>['Client']>;
}

function WebComponent({ menuItem, installation, plugin, client }: WebComponentProps) {
  const { bundleScript, tags, apiURL } = client;
  const title = toPlainText(we.i18n.getContent(installation.config.localization)?.title);
  usePageClasses(usePageBackground(installation, menuItem?.raw));
  usePageAttributes({
    'data-menu-id': menuItem?.id,
    'data-installation-id': installation.id,
    'data-space-id': installation.spaceID,
  });
  // Runs again only for another bundle or plugin. A failed load is reported but does not change
  // the page, which keeps its header and the undefined element.
  useEffect(() => {
    loadScript(bundleScript).catch(error =>
      reportError(
        new Error(
          `Loading the bundle of the plugin with pluginID ${plugin.id} failed. Bundle: "${bundleScript}"\nError:${error}`,
        ),
      ),
    );
  }, [bundleScript, plugin.id]);

  return (
    <>
      <RoutePageHeader title={title || 'Plugin'} />
      <PageContent pluginId={plugin.id} trackRenderTime>
        {createElement(tags.client, { 'installation-id': installation.id, 'api-url': apiURL })}
      </PageContent>
    </>
  );
}
