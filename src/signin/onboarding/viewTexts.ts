/** The texts of the sign-in views: the branch's own where it has some, else those of the app. */
import type { FormField, FormLink } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';
import type { SignInView } from './SignInView';

const prefix = 'new-signin.';
const text = (key: string, args?: unknown) => we.i18n.get(prefix + key, args);
const textOrNull = (key: string, args?: unknown) => we.i18n.get(prefix + key, args, null);

/** Texts of the branch may hold entities and markup; labels and titles show as plain text. */
const plain = (markup?: string | null) => uiUtil.decodeHTML(uiUtil.sanitize(markup, 'flat')) ?? '';

/** The provider's name stands in texts that count as markup. */
const getProviderName = ({ configKey, displayName }: SignInView) =>
  textOrNull(`sso.name.${configKey}`) || uiUtil.encodeHTML(displayName);

export const getSSOName = (view: SignInView, link?: FormLink): string =>
  plain(we.i18n.getContent(link?.localization)?.title || getProviderName(view) || text('sso.name.default'));

/** "Sign in with …" with the provider's name, or in general where it has none. */
export function _getSSOStringLocalization(view: SignInView, kind: 'label' | 'title'): string {
  const name = getProviderName(view);
  const ownText = textOrNull(`sso.${kind}.${view.configKey}`, [name || text('sso.name.default')]);
  return ownText || (name ? text(`sso.${kind}.using-name`, [name]) : text(`sso.${kind}`));
}

function getViewText(view: SignInView, kind: 'label' | 'title'): string {
  const ownText = we.i18n.getContent(view.localization)?.[kind];
  if (ownText) return plain(ownText);
  return plain(view.id === 'sso' ? _getSSOStringLocalization(view, kind) : text(`${view.id}.${kind}`));
}

/** On links that open the view. */
export const getViewLabel = (view: SignInView) => getViewText(view, 'label');
export const getViewTitle = (view: SignInView) => getViewText(view, 'title');

/** As markup. */
export const getViewDescription = ({ id, localization }: SignInView): string =>
  uiUtil.sanitize(we.i18n.getContent(localization)?.description || text(`${id}.description`));

export const getButtonText = ({ id }: SignInView, action: string, { localization }: FormLink): string =>
  plain(we.i18n.getContent(localization)?.label || text(`${id}.button.${action}`));

export const getBackText = ([first, ...others]: SignInView[]): string =>
  others.length ? plain(text('other-signin-options')) : `${getViewLabel(first)}?`;

/** Addresses have two names; both are spoken of in the same way. */
export const getFieldSlug = (id: string) => (/^emails[./]primary$/.test(id) ? 'email' : id);

export function getFieldTexts({ id }: SignInView, field: FormField, isRequired: boolean) {
  const slug = getFieldSlug(field.id);
  const key = `${id}.field.${slug === 'identifier' ? `${slug}.${field.format}` : slug}`;
  const own = we.i18n.getContent(field.localization);
  const isOptional = slug === 'email' && !isRequired;
  const placeholder = plain(own?.placeholder || text(`${key}.placeholder`));
  return {
    label: plain(own?.title || text(`${key}.label`)),
    placeholder: isOptional ? `${placeholder} (${plain(text(`${key}.optional`))})` : placeholder,
    description: plain(own?.description || text(`${key}.description`)),
    icon: own?.icon,
  };
}
