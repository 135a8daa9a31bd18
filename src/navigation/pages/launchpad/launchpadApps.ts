/** The company's apps: loads them, and renders them where a screen wants them. */
import { createElement } from 'react';
import { LaunchpadApi } from '~/foundation/server/rest/LaunchpadApi';
import { mount } from '~/foundation/state/dom/mount';
import type { ImageTransformation } from '~/ui/media/MediaServerImage';
import { LaunchpadEntry } from './LaunchpadEntry';

export const LAUNCHPAD_ID = 'launchpad';

/** Search results show the apps in the same size. */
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

/** Only what can be opened. Without a response the launchpad is empty. */
export async function getLaunchpadApps(): Promise<LaunchpadEntry[]> {
  const answer = await new LaunchpadApi().getApps(new AbortController().signal).catch(() => undefined);
  return (answer?.data ?? []).map(LaunchpadEntry.fromResponseApp).filter(({ href }) => href);
}

/** Without a container the components are only loaded. `unmount` takes the launchpad down again. */
export async function renderLaunchpad(
  apps: LaunchpadEntry[],
  container?: Element | null,
  visibility: LaunchpadVisibility = 'desktop',
) {
  const [{ Launchpad }, { AppProviders }] = await Promise.all([
    import('./components'),
    import('~/ui/AppProviders'),
  ]);
  if (container)
    mount(container, createElement(AppProviders, null, createElement(Launchpad, { apps, visibility })));
}
