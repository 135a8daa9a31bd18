/** The user profile widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { UserProfileConfigDialog, type UserProfileConfigValues } from './UserProfileConfigDialog';

export const userProfileWidgetDialog: WidgetDialog<UserProfileConfigValues> = {
  Dialog: UserProfileConfigDialog,
  // Only the id goes into the widget's values; `user` must be set, or reading it throws.
  toWidgetValues: ({ user }) => ({ userId: user.id }),
};
