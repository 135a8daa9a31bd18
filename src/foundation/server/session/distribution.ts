/** Where to get the branch's phone app, and whether an update is recommended. */
import { App } from '../../app/App';
import { LocalStore } from '../../state/storage/LocalStore';
import type { AppDistribution, NativePlatform } from '../records';
import { getBranch } from './branch';

type Section = AppDistribution['sections'][number];
const seenKey = 'last-seen-update';

const devicePlatform = () => App.platform as NativePlatform;
const getDistribution = (): AppDistribution | undefined => getBranch()?.apps;

/** With a platform, only the links for it, without sections that would be empty. */
export function getAppLinks(platform?: NativePlatform): Section[] {
  const sections = getDistribution()?.sections ?? [];
  if (!platform) return sections;
  return sections
    .map(section => ({ ...section, links: section.links.filter(link => link.platform === platform) }))
    .filter(section => section.links.length);
}

const linkOf = (type: Section['type'], platform: NativePlatform): string | undefined =>
  getAppLinks(platform).find(section => section.type === type)?.links[0]?.link;

export const getStoreLink = (platform: NativePlatform): string | undefined =>
  linkOf('customerPublicStore', platform) ?? linkOf('trovanePublicStore', platform);

/** Whether the iOS app is distributed through the company's redemption link. */
export const hasABMDistributionEnabled = (): boolean =>
  getAppLinks().some(section => section.type === 'appleBusinessManager');
export const getABMRedemptionLink = (): string | undefined => linkOf('appleBusinessManager', 'ios');

export const getCustomDownloadLink = (platform = devicePlatform()): string | undefined =>
  getDistribution()?.downloadLink?.[platform];
export const getRecommendedAppVersion = (platform = devicePlatform()): string | undefined =>
  getDistribution()?.recommendedVersion?.[platform];

function isNewer(version: string, than: string): boolean {
  const [a, b] = [version, than].map(text => text.split('.').map(Number));
  const place = a.findIndex((part, index) => part !== (b[index] ?? 0));
  return place >= 0 && a[place] > (b[place] ?? 0);
}

/** The recommended version, if it is newer than the running phone app. */
export function getUpdateVersion(): string | undefined {
  const version = App.isNative ? getRecommendedAppVersion() : undefined;
  return version && isNewer(version, App.version) ? version : undefined;
}
export const isUpdateAvailable = (): boolean => !!getUpdateVersion();

export const hasSeenUpdateNotification = (version: string | undefined): boolean =>
  !!version && LocalStore.getItem(seenKey) === version;
export function markUpdateNotificationSeen(version: string | undefined) {
  LocalStore.setItem(seenKey, version);
}

/** The backend redirects the browser to the URL; iOS opens some links only that way. */
export const getRedirectURL = (url: string): string =>
  `${App.system.baseURL}/redirect?url=${encodeURIComponent(url)}`;
