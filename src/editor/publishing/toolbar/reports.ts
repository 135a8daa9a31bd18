/** Calculates the settings to save from the user's choices and the loaded post. */
import { dateIsPast } from '~/ui/util/text/dates';
import { hasProtocol, isURL } from '~/ui/util/text/urls';
import { isDue } from './isDue';
import type { PostSettings, PostSettingsUpdate, PushSetting, SchedulingSettings } from './PostSettings';
import type { ToolbarPost } from './ToolbarPost';
import { type SwitchOption, switchOptionNames, switchOptions, type ToolbarState } from './ToolbarState';

export const isShareURL = (url: string) => isURL(url) && hasProtocol(url);

/** Whether the post's end of publication is in the future. */
export const hasPendingEnd = ({ unpublished }: ToolbarPost) => !!unpublished && !dateIsPast(unpublished);

/** Returns "publish" or "unpublish" if that date is invalid. */
export function reportScheduling(
  post: ToolbarPost,
  { scheduling = {} }: ToolbarState,
): SchedulingSettings | 'publish' | 'unpublish' {
  // Without a scheduling state all four values are undefined and the report stays empty.
  // Publishing at once needs `publishEnabled` to be exactly false, so a missing state does not
  // trigger it.
  const { publish, publishEnabled, unpublish, unpublishEnabled } = scheduling;
  const report: SchedulingSettings = {};
  if (publishEnabled && publish && publish !== post.published) {
    // Checked first because `toISOString` throws a RangeError for an invalid date.
    if (Number.isNaN(Date.parse(publish))) return 'publish';
    report.publish = new Date(publish).toISOString();
  } else if (publishEnabled === false && !post.published) report.publish = true;

  // Unlike the start, a disabled end adds nothing to the report.
  if (unpublishEnabled && unpublish && unpublish !== post.unpublished) {
    if (Number.isNaN(Date.parse(unpublish))) return 'unpublish';
    report.unpublish = new Date(unpublish).toISOString();
  }
  return report;
}

/**
 * The result is a string in which an empty value means no notification; with both switches on it
 * is "push, email".
 */
export function reportPush({ notifications }: ToolbarState): PushSetting {
  if (notifications?.push) return notifications.email ? 'push, email' : 'push';
  return notifications?.email ? 'email' : '';
}

/**
 * A missing field of the post counts as off, so switching an option off that was never set is no
 * change. An option without a state is not switched either.
 */
function isSwitched(post: ToolbarPost, state: ToolbarState, option: SwitchOption) {
  const chosen = state[option];
  return !!chosen && chosen.enabled !== !!post[switchOptions[option].field];
}

/**
 * For a post without `updated`, every option that has a state is reported, even an unchanged one.
 * After that only switched options are. An empty object means that there is nothing to report.
 */
export function reportOption(post: ToolbarPost, state: ToolbarState, option: SwitchOption) {
  const isReported = state[option] && (!post.updated || isSwitched(post, state, option));
  return isReported ? { enabled: state[option]?.enabled } : {};
}

export function reportSharing(post: ToolbarPost, state: ToolbarState): { enabled?: boolean; url?: string } {
  const { sharing } = state;
  if (!sharing) return {};
  const sourceLink = post.source?.externalLink;
  // A post that has been updated before reports sharing only if something differs. The type
  // "direct" is reported regardless, and "source" when the post has sharing URLs and the chosen
  // URL is not the source's link.
  const isReported =
    !post.updated ||
    sharing.enabled !== !!post.sharingEnabled ||
    sharing.url !== (post.sharingURLs?.default ?? '') ||
    sharing.type === 'direct' ||
    (sharing.type === 'source' && !!post.sharingURLs && sharing.url !== sourceLink);
  if (!isReported) return {};
  // The types "direct" and "source" count as a target even without a URL. With any other type,
  // enabled sharing and an empty URL are reported as `{ enabled: false }`.
  const hasTarget = sharing.type === 'direct' || sharing.type === 'source' || !!sharing.url;
  if (!sharing.enabled || !hasTarget) return { enabled: false };
  // For "source" the post's own link is used, not the URL in the state.
  return { enabled: true, url: sharing.type === 'source' ? sourceLink : sharing.url };
}

export function reportPublication(
  post: ToolbarPost,
  state: ToolbarState,
  scheduling: SchedulingSettings,
  isClient: boolean,
): Pick<PostSettings, 'publish' | 'unpublish'> {
  if (post.published) {
    // A scheduled post gets null for both dates, while one that is already out either loses its
    // pending end or gets `publish: false`.
    if (!isDue(post.published)) return { publish: null, unpublish: null };
    return hasPendingEnd(post) ? { unpublish: null } : { publish: false, unpublish: null };
  }
  // In the client, or with a chosen start date, the scheduling is passed on without defaults.
  if (isClient || state.scheduling?.publishEnabled) return scheduling;
  // The scheduling is spread last, so a chosen end date replaces the null.
  return { publish: true, unpublish: null, ...scheduling };
}

/** Returns all settings except the publication dates. */
export function reportSettings(post: ToolbarPost, state: ToolbarState): PostSettings {
  const settings: PostSettings = { push: reportPush(state) };
  for (const option of switchOptionNames) {
    const { allowed, field } = switchOptions[option];
    const { enabled } = reportOption(post, state, option);
    // An option is included only if the post allows it and it was reported; false is a valid value
    // and must not be dropped.
    if (post[allowed] && enabled !== undefined) settings[field] = enabled;
  }
  const { enabled, url } = post.sharingAllowed ? reportSharing(post, state) : {};
  if (enabled !== undefined) settings.sharingEnabled = enabled;
  if (url !== undefined) settings.sharingURL = url;
  if (state.embedSource) settings.source = state.embedSource;
  // Adds `campaignId` at the top level, where `reportUpdate` reads it. Without a campaign state
  // the spread adds nothing.
  return { ...settings, ...state.campaign };
}

/**
 * Null and undefined both stand for no campaign, so they must not count as different.
 */
const hasOtherCampaign = (post: ToolbarPost, { campaign }: ToolbarState) =>
  !!campaign && campaign.campaignId !== (post.campaignId ?? null);

export function reportUpdate(
  post: ToolbarPost,
  state: ToolbarState,
  settings: PostSettings,
): PostSettingsUpdate {
  const { publish, unpublish, push, sharingURL, source } = settings;
  const update: PostSettingsUpdate = {};
  // The comparison is strict: false differs from a field that the post lacks and is therefore
  // sent.
  for (const field of [
    ...switchOptionNames.map(name => switchOptions[name].field),
    'sharingEnabled' as const,
  ])
    if (settings[field] !== undefined && settings[field] !== post[field]) update[field] = settings[field];

  const hasOtherTarget = state.sharing?.type === 'direct' || sharingURL !== post.sharingURLs?.default;
  // The URLs are sent as a JSON string, and only while sharing is enabled.
  if (settings.sharingEnabled && hasOtherTarget) update.sharingURLs = JSON.stringify({ default: sharingURL });
  // A value of false is kept, but null is dropped.
  if (publish !== undefined && publish !== null) update.publish = publish;
  // Only a set end date passes; the null from `reportPublication` is left out.
  if (unpublish) update.unpublish = unpublish;
  if (push) update.push = push;
  const isKnownSource =
    post.source?.name === source?.name && post.source?.externalLink === source?.externalLink;
  // The check for `post.source` is needed because two missing sources would also compare as equal.
  if (source && !(post.source && isKnownSource)) update.source = source;
  // The decision comes from the state, but the value may be null, which stands for no campaign.
  if (hasOtherCampaign(post, state)) update.campaignId = settings.campaignId;
  return update;
}

/**
 * While sharing stays off, a different URL is no change. An empty URL is not one either, even with
 * sharing on.
 */
function hasOtherSharing(post: ToolbarPost, { sharing }: ToolbarState) {
  if (!post.sharingAllowed || !sharing) return false;
  if (sharing.enabled !== !!post.sharingEnabled) return true;
  return sharing.enabled && !!sharing.url && sharing.url !== post.sharingURLs?.default;
}

/** Ignores dates, notification switches and an imported source. */
export const hasChanges = (post: ToolbarPost, state: ToolbarState): boolean =>
  switchOptionNames.some(option => post[switchOptions[option].allowed] && isSwitched(post, state, option)) ||
  hasOtherSharing(post, state) ||
  hasOtherCampaign(post, state);
