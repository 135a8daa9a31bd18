/** What a user's line in a CSV export holds in each column, before it is escaped. */
import type { Timestamp, User } from '~/foundation/server/records';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';

export type ExportedUser = Partial<User> & { acknowledgeDate?: Timestamp };

/** Without tags, and with entities as characters. */
function flatten(value: unknown): string {
  const html = sanitize(value, 'flat');
  return html.includes('&') ? (parseInert(html).textContent ?? '') : html;
}

function getProfileCell({ profile }: ExportedUser, slug: string) {
  if (slug === 'avatar') return profile?.avatar?.original?.url;
  const value = profile?.[slug];
  if (!value) return '';
  if (typeof value === 'object') return value.original?.url;
  return flatten(
    String(value)
      .replace(/[\n\r]/g, ' ')
      .trim(),
  );
}

export function getUserCell(user: ExportedUser, column: string): string | boolean | undefined {
  const name = column.slice(column.indexOf(':') + 1);
  if (column.startsWith('profile-field:')) return getProfileCell(user, name);
  if (column.startsWith('group:')) return user.groupIDs?.includes(name);
  if (column.startsWith('tag:')) return user.tags?.includes(name);
  switch (column) {
    case 'primaryEmailAddress':
      return we.authMgr.getPrimaryEmailAddress(user) || user.verificationCode?.mail;
    case 'inviteCode':
      return user.secret?.plain;
    case 'recoveryCode':
      return user.recoveryCode?.plain;
    case 'recoveryCodeExpiration': {
      const expires = user.recoveryCode?.expires ?? -1;
      return expires === -1 ? '' : new Date(expires).toISOString();
    }
    case 'branchRole':
      return user.branchRole?.replace(/^WeBranch|Role$/g, '');
    case 'username':
      return user.userName?.value;
    default:
      return flatten(user[column as keyof ExportedUser]);
  }
}
