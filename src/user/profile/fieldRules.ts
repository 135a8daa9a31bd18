/** Decides which fields a profile shows, which ones are editable, and how they are arranged. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { ProfileField, User } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

export interface ShownField {
  field: ProfileField;
  /** Plain text. */
  value: string;
  isEditable: boolean;
  layoutClass?: string;
}

/** The global locks apply only to mandatory fields. */
function isReadOnly({ readOnly, optional, type }: ProfileField): boolean {
  if (readOnly) return true;
  if (optional) return false;
  const { hasFlag } = we.authMgr;
  return (
    App.autoLoginEnabled ||
    hasFlag(FeatureFlag.PREVIEW_PROFILE_READONLY) ||
    (type === 'image' && hasFlag(FeatureFlag.PREVIEW_PROFILE_AVATAR_READONLY)) ||
    (type === 'string' && hasFlag(FeatureFlag.PREVIEW_PROFILE_TEXTS_READONLY))
  );
}

/** In the read-only view, "firstName" contains the full name. */
function isShown({ field: { visible, slug }, value, isEditable }: ShownField): boolean {
  if (!visible) return false;
  if (isEditable) return true;
  return slug !== 'lastName' && (!!value || slug === 'firstName' || slug === 'avatar');
}

function getLayoutClass(index: number, isEditable: boolean): string | undefined {
  if (index > 1) return index % 2 ? 'on-right' : 'on-left';
  return index === 1 || !isEditable ? 'aside-avatar' : undefined;
}

export function getShownFields(user: User, isMyself: boolean): ShownField[] {
  const fields: ShownField[] = we.authMgr
    .getSortedBranchProfileFields()
    .map(field => ({
      field,
      value: toPlainText(user.profile?.[field.slug]),
      isEditable: isMyself && !isReadOnly(field),
    }))
    .filter(isShown);
  if (App.isCompact) return fields;

  let index = 0;
  for (const shown of fields.filter(({ field }) => field.type !== 'image')) {
    shown.layoutClass = getLayoutClass(index, shown.isEditable);
    // The inputs for first and last name share a row.
    if (!shown.isEditable || shown.field.slug !== 'firstName') index++;
  }
  return fields;
}
