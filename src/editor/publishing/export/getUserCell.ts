/** Returns the value of a CSV export's cell for a user, before escaping. */
import type { Timestamp, User } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

export type ExportedUser = Partial<User> & { acknowledgeDate?: Timestamp };

/**
 * Pictures and other object values are represented by the URL of their original. In texts, line
 * breaks become spaces before markup is removed, so `<b>R&D</b>\nlab` gives `R&D lab`.
 */
function getProfileCell({ profile }: ExportedUser, slug: string) {
  if (slug === 'avatar') return profile?.avatar?.original?.url;
  const value = profile?.[slug];
  if (!value) return '';
  if (typeof value === 'object') return value.original?.url;
  return toPlainText(String(value).replace(/[\n\r]/g, ' '));
}

export function getUserCell(user: ExportedUser, column: string): string | boolean | undefined {
  const name = column.slice(column.indexOf(':') + 1);
  if (column.startsWith('profile-field:')) return getProfileCell(user, name);
  // False and undefined both end up as an empty cell when escaped.
  if (column.startsWith('group:')) return user.groupIDs?.includes(name);
  if (column.startsWith('tag:')) return user.tags?.includes(name);
  switch (column) {
    case 'primaryEmailAddress':
      // Without a primary address, the one stored with the verification code is used.
      return we.authMgr.getPrimaryEmailAddress(user) || user.verificationCode?.mail;
    case 'inviteCode':
      return user.secret?.plain;
    case 'recoveryCode':
      return user.recoveryCode?.plain;
    case 'recoveryCodeExpiration': {
      const expires = user.recoveryCode?.expires ?? -1;
      // A missing expiry and -1 both leave the cell empty, while 1000 gives
      // `1970-01-01T00:00:01.000Z`.
      return expires === -1 ? '' : new Date(expires).toISOString();
    }
    case 'branchRole':
      // The global flag removes both ends: `WeBranchEditorRole` becomes `Editor`.
      return user.branchRole?.replace(/^WeBranch|Role$/g, '');
    case 'username':
      return user.userName?.value;
    default:
      // Columns such as `id`, `status` or `acknowledgeDate` are named like the property they show.
      return toPlainText(user[column as keyof ExportedUser]);
  }
}
