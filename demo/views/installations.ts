/** Records of pages, channels, links and the chat, with the reader's rights. */
import type { Channel, Installation, InstallationLinks } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { APP_ORIGIN, link } from '../http/links';
import { canManage, installationRights } from '../rules/rights';
import { installationMarker } from '../rules/unread';
import { type DemoState, type StoredInstallation, userLocale } from '../state';

/**
 * `withContents` defaults to true here, whereas `menuRecord` passes false unless its view asks for
 * contents. A direct caller that needs a short record must pass false.
 */
export function installationRecord(
  state: DemoState,
  reader: Reader,
  stored: StoredInstallation,
  withContents = true,
): Installation | Channel {
  // The three id lists are taken out so that they do not reach the client through `shared`.
  // `channel` and `contents` are taken out because they are added back in another shape or only on
  // request.
  const { accessorIDs, contributorIDs, managerIDs, channel, contents, ...shared } = stored;
  // This one marker feeds both `unreadMarker` and, for channels, `unreadCount` and `reference`, so
  // these values agree. Without a marker all three keys are absent.
  const unreadMarker = installationMarker(state, reader.person, stored.id);
  const plugin = state.plugins.find(({ id }) => id === stored.pluginID);
  const links = installationLinks(state, reader, stored);
  // Later spreads win over earlier ones, so the `config` with `showAdminActions` has to stay after
  // `...shared`, whose own `config` would otherwise replace it. Keys with an unmet condition are
  // missing from the record, not set to false.
  return {
    ...shared,
    entityType: 'installation',
    ...(plugin && { plugin: { id: plugin.id, config: plugin.config } }),
    // The routed pages offer "Edit" only with this.
    ...(stored.pluginID === 'page' && { config: { ...shared.config, showAdminActions: true } }),
    rights: installationRights(state, reader, stored),
    ...(withContents && contents && { contents }),
    ...(unreadMarker && { unreadMarker }),
    ...(links && { links }),
    ...(channel && {
      displayAuthor: channel.displayAuthor,
      layout: { primaryMedia: channel.primaryMedia },
      ...(unreadMarker && { unreadCount: unreadMarker.number, reference: unreadMarker.ref }),
      notificationChannelsAllowed: ['push', 'email'],
      notificationChannelsDefault: channel.notifications,
      commentingAllowed: channel.commenting,
      commentingEnabledDefault: channel.commenting,
      likingAllowed: channel.liking,
      likingEnabledDefault: channel.liking,
      acknowledgingAllowed: channel.acknowledging,
      acknowledgingEnabledDefault: false,
      sharingAllowed: channel.sharing,
      // Posts outside the public area have no URL that can be shared, so the editor would have to enter one.
      sharingEnabledDefault: channel.sharing && !!stored.visibleInPublicArea,
      highlightingAllowed: channel.highlighting,
      highlightingEnabledDefault: false,
    }),
  };
}

/**
 * The branches go by plugin: chat and faults return early with their own links, pages get the
 * links at the end, and any other plugin gets undefined, which leaves `links` out of the record.
 */
function installationLinks(
  state: DemoState,
  reader: Reader,
  stored: StoredInstallation,
): InstallationLinks | undefined {
  const path = `/api/installations/${stored.id}`;
  if (stored.pluginID === 'chat') {
    return {
      inbox: link('GET', `${path}/conversations?archived=false`),
      archive: link('GET', `${path}/conversations?archived=true`),
    };
  }
  // The frontend link goes to every reader for whom the record is built; the backoffice link needs
  // the right to manage the installation.
  if (stored.pluginID === 'faults') {
    return {
      frontend: link('GET', `/demo/plugins/faults/${stored.id}`),
      ...(canManage(state, reader, stored) && {
        backoffice: link('GET', `/demo/plugins/backoffice/${stored.id}`),
      }),
    };
  }
  if (stored.pluginID !== 'page') return undefined;
  // True when the contents lack the reader's language, and also when the page has no contents at
  // all. Only then is a translation offered.
  const isForeign = !stored.contents?.[userLocale(state, reader.person)];
  return {
    preview: { href: `${APP_ORIGIN}/content/page/${stored.id}/i`, method: 'GET' },
    ...(isForeign && { translate: link('GET', `${path}/translation`) }),
    ...(canManage(state, reader, stored) && { move: link('POST', path, { spaceID: {} }) }),
  };
}
