/** Links from a plugin's page to its back office, for users who manage the plugin. */
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import type { Installation } from '~/foundation/server/records';
import type { HeaderButton } from '~/navigation/shell/header/Header';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';
import type { PluginPage } from './PluginPage';

/**
 * Decides whether the user is offered a plugin's back office, and builds the header button that
 * leads there. The link requires the content right on the installation and is withheld if
 * `showAdminActions` is explicitly false. `getAdminButton` relies on this check: without a link
 * there is no button.
 */
export function getBackOfficeLink(installation?: Installation | null): string | undefined {
  if (!installation?.rights || !we.authMgr.hasRight(AccessRight.CONTENT, installation.rights))
    return undefined;
  if (installation.config?.showAdminActions === false) return undefined;
  return uiUtil.sanitizeURL(we.api.getPluginLink(installation, 'backoffice'));
}

/**
 * Overlays are handled first, so the platform matters only for pages. On iOS the main page gets
 * `right right-2` and other pages get `left`.
 */
function getSide(asOverlay: boolean, isMainPage: boolean): string {
  if (asOverlay) return 'right';
  return App.isIOS && !isMainPage ? 'left' : 'right right-2';
}

export function getAdminButton(page: PluginPage): HeaderButton | undefined {
  const { installationData: installation } = page;
  // A plugin that requires the native view gets its back office button in the tab itself, so the
  // page's header leaves it out.
  const link = !page.requiresNativeView && getBackOfficeLink(installation);
  if (!installation || !link) return undefined;
  const texts = we.i18n.getClientContent(installation.plugin?.config?.localization);
  const entity = toPlainText(texts?.entity_singular);
  const buttonText = we.i18n.get('plugin.admin-link', [entity]);
  const isMainPage = NavigationMgr.isMainPage(page);
  // Shared by the `start` and `close` events, so that both carry the same installation and plugin
  // type.
  const tracked = { plugin: installation.id, pluginType: page.pluginID };
  return uiUtil.getPluginAdminLink({
    link,
    buttonText,
    headerText: (App.isIOS && entity) || buttonText,
    asOverlay: !page.renderAsPage,
    isMainPage,
    fullEditorLink: we.authMgr.hasRight(AccessRight.ACCESS_ADMIN)
      ? `/admin/plugin/${installation.pluginID || 'generic'}/${installation.id}`
      : undefined,
    side: getSide(!page.renderAsPage, isMainPage),
    asButton: App.isMobile,
    // Reloads the frame, so that it picks up changes made in the back office.
    callback: () => {
      page.refresh();
      ActivityTracker.trackActivity(ActivityTracker.EVENTS.EDIT_PLUGIN_CLIENT, {
        ...tracked,
        action: 'close',
      });
    },
    trackingEvent: ActivityTracker.EVENTS.EDIT_PLUGIN_CLIENT,
    trackingData: { ...tracked, action: 'start' },
  });
}
