/** Converts the stored visibility of widgets and blocks to and from the fields of their settings dialogs. */
import { toPlainText } from '~/ui/util/text/plainText';
import { ContentBlockVisibility, type DeviceVisibility } from '../blocks/ContentBlockVisibility';

export const GroupVisibilityType = { ALL: 'all', SELECTED: 'selected' } as const;
export type GroupVisibilityType = (typeof GroupVisibilityType)[keyof typeof GroupVisibilityType];

export interface DeviceSwitches {
  webVisibility: boolean;
  mobileVisibility: boolean;
}

export interface GroupChoice {
  groupVisibilityType: GroupVisibilityType;
  groupVisibility: { id: string; label: string }[];
}

export function toDeviceVisibility({
  webVisibility,
  mobileVisibility,
}: Partial<DeviceSwitches> = {}): DeviceVisibility {
  if (webVisibility) return mobileVisibility ? '' : 'desktop';
  return mobileVisibility ? 'mobile' : 'none';
}

export const fromDeviceVisibility = (stored?: string): DeviceSwitches => ({
  webVisibility: stored !== 'none' && stored !== 'mobile',
  mobileVisibility: stored !== 'none' && stored !== 'desktop',
});

/**
 * A group that cannot be loaded is kept with its id as the label: dropping it would make the content visible to
 * everybody.
 */
async function loadGroupOption(id: string) {
  try {
    return { id, label: toPlainText((await we.api.getGroup(id)).lastName) };
  } catch {
    return { id, label: id };
  }
}

export async function parseGroupVisibility(ids?: string): Promise<GroupChoice> {
  const groupVisibility = await Promise.all(ContentBlockVisibility.parseIDs(ids).map(loadGroupOption));
  const { ALL, SELECTED } = GroupVisibilityType;
  return { groupVisibilityType: groupVisibility.length ? SELECTED : ALL, groupVisibility };
}

export const joinIds = (entries?: object[], key = 'id'): string | undefined =>
  entries?.map(entry => (entry as Record<string, unknown>)[key]).join(',');
