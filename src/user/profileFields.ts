/** Titles and values of the branch's profile fields, as plain text. */
import type { ProfileField, User } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

export interface FieldLabel {
  title: string;
  /** A character of the icon font. */
  icon?: string;
  imageURL?: string;
}

export function getFieldLabel(field: Pick<ProfileField, 'slug' | 'localization'>): FieldLabel {
  const { slug } = field;
  if (we.authMgr.isSystemBranchProfileField(field))
    return {
      title: we.i18n.get(`profile.systemField.${slug}.title`),
      icon: slug === 'lastName' ? undefined : we.i18n.get(`profile.systemField.${slug}.icon`),
    };
  const { title, icon, image } = we.i18n.getContent(field.localization) ?? {};
  return { title: toPlainText(title) || slug, icon, imageURL: image?.original?.url };
}

/** Built-in fields are also at the top level of a user record. */
export const readTopLevelField = (user: User, slug: string): unknown => user[slug as keyof User];
