/** Whether the user has the notification centre. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';

export const isNotificationCenterEnabled = (): boolean =>
  !we.authMgr.isTemporaryUser() && FlagMgr.has(FeatureFlag.NOTIFICATION_CENTER);
