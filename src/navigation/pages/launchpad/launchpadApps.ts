/** Loads the company's apps and renders the launchpad. */
import { createElement } from 'react';
import { LaunchpadApi } from '~/foundation/server/rest/LaunchpadApi';
import { mount } from '~/foundation/state/dom/mount';
import type { ImageTransformation } from '~/ui/media/MediaServerImage';
import { LaunchpadEntry } from './LaunchpadEntry';

export const LAUNCHPAD_ID = 'launchpad';

/** Also used for apps in search results. */
export const launchpadIconSize = {
  width: 50,
  height: 50,
  cMode: 'limit',
  adjustToRetina: true,
} satisfies ImageTransformation;

export const LaunchpadSorting = { MAX_USED: 'mostUsed', ALPHABETICAL: 'alphabetical' } as const;
export type LaunchpadSorting = (typeof LaunchpadSorting)[keyof typeof LaunchpadSorting];

export type LaunchpadVisibility = 'desktop' | 'mobile';

export const isLaunchpadEnabled = (): boolean => we.authMgr.hasPlugin(LAUNCHPAD_ID);

/** Returns only apps with a valid link. */
export async function loadLaunchpadApps(): Promise<LaunchpadEntry[]> {
  const answer = await new LaunchpadApi().getApps(new AbortController().signal);
  return (answer?.data ?? []).map(LaunchpadEntry.fromResponseApp).filter(({ href }) => href);
}

/** If the request fails, the list is empty. */
export const getLaunchpadApps = () => loadLaunchpadApps().catch((): LaunchpadEntry[] => []);

/**
 * Renders the launchpad into the container; remove it with `unmount`. Without a container it only loads the components.
 */
export async function renderLaunchpad(
  apps: LaunchpadEntry[],
  container?: Element | null,
  visibility: LaunchpadVisibility = 'desktop',
) {
  const [{ Launchpad }, { AppProviders }] = await Promise.all([
    import('./Launchpad'),
    import('~/ui/AppProviders'),
  ]);
  if (container)
    mount(container, createElement(AppProviders, null, createElement(Launchpad, { apps, visibility })));
}
