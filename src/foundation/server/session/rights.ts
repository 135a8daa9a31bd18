/** Flags and rights of the session. */
import { FeatureFlag } from '../../app/FeatureFlag';
import { FlagMgr } from '../../app/FlagMgr';
import { getUser } from './state';

export const hasFlag = (flag: FeatureFlag): boolean => FlagMgr.has(flag);

/** With a list, whether it includes the right; without one, whether the user has the right globally. */
export const hasRight = (right: string, rights?: string[] | null): boolean =>
  !!(rights ?? getUser()?.rights)?.includes(right);

export const canAccessTrash = (): boolean => hasRight('ACCESS_TRASH');
export const canAccessCampaigns = (): boolean =>
  hasFlag(FeatureFlag.CAMPAIGNS) && hasRight('ACCESS_CAMPAIGNS');
