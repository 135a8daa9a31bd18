/** Texts of the sign-in views: the branch's own, or otherwise those of the app. */

import { escapeText } from '~/foundation/app/markup';
import type { FormField, FormLink } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';
import type { SignInView } from './SignInView';

/** Escaped, because the name is inserted into texts that are markup. */
const getProviderName = ({ configKey, displayName }: SignInView) =>
  we.i18n.get(`new-signin.sso.name.${configKey}`, null, null) || escapeText(toPlainText(displayName));

/**
 * The link's own title wins over the provider's name, and the general name comes last. The
 * provider's name arrives escaped, so the conversion of the whole result is what turns '&amp;'
 * back into '&'.
 */
export const getSSOName = (view: SignInView, link?: FormLink): string =>
  toPlainText(
    we.i18n.getContent(link?.localization)?.title ||
      getProviderName(view) ||
      we.i18n.get('new-signin.sso.name.default'),
  );

/** "Sign in with …" and the provider's name, or a general text if it has none. */
export function _getSSOStringLocalization(view: SignInView, kind: 'label' | 'title'): string {
  const name = getProviderName(view);
  // The null as last argument lets a missing text fall through to the general ones below.
  const ownText = we.i18n.get(
    `new-signin.sso.${kind}.${view.configKey}`,
    [name || we.i18n.get('new-signin.sso.name.default')],
    null,
  );
  return (
    ownText ||
    (name ? we.i18n.get(`new-signin.sso.${kind}.using-name`, [name]) : we.i18n.get(`new-signin.sso.${kind}`))
  );
}

/**
 * The provider's texts are chosen by the view's id, not by its type. Both sources may contain
 * markup, hence the conversion at the end.
 */
function getViewText(view: SignInView, kind: 'label' | 'title'): string {
  const ownText = we.i18n.getContent(view.localization)?.[kind];
  if (ownText) return toPlainText(ownText);
  return toPlainText(
    view.id === 'sso' ? _getSSOStringLocalization(view, kind) : we.i18n.get(`new-signin.${view.id}.${kind}`),
  );
}

/** Text of links that open the view. */
export const getViewLabel = (view: SignInView) => getViewText(view, 'label');
export const getViewTitle = (view: SignInView) => getViewText(view, 'title');

/**
 * Unlike the other texts here, this one remains markup and is sanitized instead of converted.
 */
export const getViewDescription = ({ id, localization }: SignInView) =>
  uiUtil.sanitize(
    we.i18n.getContent(localization)?.description || we.i18n.get(`new-signin.${id}.description`),
  );

/**
 * For the view 'signin' and the action 'submit', the fallback key is
 * 'new-signin.signin.button.submit'.
 */
export const getButtonText = ({ id }: SignInView, action: string, { localization }: FormLink): string =>
  toPlainText(we.i18n.getContent(localization)?.label || we.i18n.get(`new-signin.${id}.button.${action}`));

/**
 * Needs at least one view, because the label of the first is read when there are no others. A
 * single view labelled 'Sign in with credentials' gives 'Sign in with credentials?'.
 */
export const getBackText = ([first, ...others]: SignInView[]): string =>
  others.length ? toPlainText(we.i18n.get('new-signin.other-signin-options')) : `${getViewLabel(first)}?`;

/** E-mail addresses have two field names, but the same texts. */
export const getFieldSlug = (id: string) => (/^emails[./]primary$/.test(id) ? 'email' : id);

export function getFieldTexts({ id }: SignInView, field: FormField, isRequired: boolean) {
  const slug = getFieldSlug(field.id);
  // The texts of an identifier also depend on its format: in the view 'signin', a text field leads
  // to 'signin.field.identifier.text', while 'emails/primary' leads to 'signin.field.email'.
  const key = `${id}.field.${slug === 'identifier' ? `${slug}.${field.format}` : slug}`;
  const own = we.i18n.getContent(field.localization);
  // Only the email field is marked as optional in its placeholder; other fields that are not
  // required look the same as required ones.
  const isOptional = slug === 'email' && !isRequired;
  const placeholder = toPlainText(own?.placeholder || we.i18n.get(`new-signin.${key}.placeholder`));
  return {
    label: toPlainText(own?.title || we.i18n.get(`new-signin.${key}.label`)),
    placeholder: isOptional
      ? `${placeholder} (${toPlainText(we.i18n.get(`new-signin.${key}.optional`))})`
      : placeholder,
    description: toPlainText(own?.description || we.i18n.get(`new-signin.${key}.description`)),
    icon: own?.icon,
  };
}
