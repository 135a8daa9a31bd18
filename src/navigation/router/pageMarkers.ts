/**
 * Data attributes on the root element that describe the topmost page to styles and scripts: type, menu item, space,
 * plugin, post.
 */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { PageSettings } from '~/foundation/app/navigationGlobals';
import type { Page } from '../page';

const root = document.documentElement;

const attributes = {
  type: 'data-current-page-type',
  menu: 'data-menu-id',
  space: 'data-space-id',
  installation: 'data-installation-id',
  plugin: 'data-plugin-id',
  post: 'data-post-id',
} as const;
type Markers = { [name in keyof typeof attributes]?: string };

/** Later records override earlier ones. */
function getMarkers({ id, channelData, installationData, menuItemData, post }: Page): Markers {
  const markers: Markers = { type: String(id) };
  if (channelData?.spaceID) Object.assign(markers, { menu: channelData.id, space: channelData.spaceID });
  if (installationData?.spaceID && installationData.id)
    Object.assign(markers, {
      installation: installationData.id,
      space: installationData.spaceID,
      plugin: installationData.pluginID,
    });
  if (menuItemData?.spaceID && menuItemData.id)
    Object.assign(markers, { menu: menuItemData.id, space: menuItemData.spaceID });
  const channel = post?.channel;
  if (channel?.spaceID && channel.id)
    Object.assign(markers, { installation: channel.id, space: channel.spaceID, post: post?.id });
  return markers;
}

export function removePageMarkers() {
  for (const name of Object.values(attributes)) root.removeAttribute(name);
}

export function writeMarkers(page: Page) {
  for (const [name, value] of Object.entries(getMarkers(page)))
    if (value) root.setAttribute(attributes[name as keyof Markers], value);
}

/** Applies the installation's layout settings: wide mode and page background. */
export function togglePageStates(
  holder: PageSettings | null | undefined,
  pageElement: HTMLElement | null | undefined,
  reset: boolean,
) {
  // The router resets the root element before it shows the next page, which may already have applied its own settings.
  if (reset && !App.isMobile && FlagMgr.has(FeatureFlag.PAGES_REWORK)) return;
  const config = holder?.config;
  const { classList } = (App.isMobile && pageElement) || root;
  const isWide = !reset && !!config?.wideMode;
  const hasBackground = reset || config?.showPageBackground !== false;
  if (!(App.isMobile && App.isCompact)) classList.toggle('wide-mode', isWide);
  classList.toggle('without-page-background', !hasBackground);
}
