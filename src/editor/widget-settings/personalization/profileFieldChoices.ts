/** Profile values for which content can contain placeholders. */
import type { ProfileField } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

/**
 * Collects the values that can be offered as placeholders, each with its path, title and format.
 * Three fixed entries for the names come first, followed by the branch's profile fields in their
 * given order.
 */
export interface ProfileFieldChoice extends Pick<ProfileField, 'type' | 'format'> {
  /** Path of the placeholder, such as "user.profile.department". */
  slug: string;
  title: string;
}

/**
 * The first and last name are already among the fixed entries under "user."; without this filter
 * they would be listed again under "user.profile.".
 */
const notOffered = ['avatar', 'firstName', 'lastName'];

/**
 * `||` instead of `??`, so that a title that is empty as plain text also falls back to the slug.
 */
const getTitle = (field: ProfileField) =>
  we.authMgr.isSystemBranchProfileField(field)
    ? we.i18n.get(`profile.systemField.${field.slug}.title`)
    : toPlainText(we.i18n.getClientContent(field.localization)?.title) || field.slug;

export function getProfileFieldChoices(): ProfileFieldChoice[] {
  // The literal types are needed for `type` and `format`, which would otherwise widen to string.
  const text = { type: 'string', format: 'simpleString' } as const;
  return [
    { ...text, slug: 'user.firstName', title: we.i18n.get('profile.systemField.firstName.title') },
    { ...text, slug: 'user.lastName', title: we.i18n.get('profile.systemField.lastName.title') },
    { ...text, slug: 'user.fullName', title: we.i18n.get('user.field.fullName.title') },
    ...we.authMgr
      .getSortedBranchProfileFields()
      .filter(({ slug }) => !notOffered.includes(slug))
      .map(field => ({
        slug: `user.profile.${field.slug}`,
        type: field.type,
        format: field.format,
        title: getTitle(field),
      })),
  ];
}
