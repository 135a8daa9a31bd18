/** Renders a text field of a profile: icon and title, with an input or a read-only value. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { GrowlType } from '~/foundation/app/growlStore';
import type { User } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { resizeImage } from '~/ui/util/ui/images';
import { openLink } from '~/ui/util/ui/openLink';
import { name } from '~/ui/util/ui/people';
import { Growl } from '~/ui/widgets/growl/Growl';
import { type FieldLabel, getFieldLabel } from '../profileFields';
import type { ShownField } from './fieldRules';
import { getFieldLink } from './getFieldLink';

/**
 * Builds the DOM for one profile field in two variants that share the same group of icon and
 * title. The read-only variant shows plain text or, if the field's format yields a link, an
 * anchor, and returns the group alone. The editable variant returns the group together with its
 * input, so that the caller can read the value later. Nothing is stored here: each call creates
 * new elements.
 */
export type ProfileInput = HTMLInputElement | HTMLTextAreaElement;

const ICON_SIZE = 20;
/**
 * Formats without an entry give undefined, which renderEditableField turns into 'text'.
 */
const inputTypes: Record<string, string> = { phone: 'tel', email: 'email', uri: 'url' };

function createFieldIcon({ icon, imageURL }: FieldLabel): HTMLElement | undefined {
  // A font icon wins over an image. With neither, the result is undefined and the group gets no
  // icon classes.
  if (icon) return createIcon(icon);
  if (!imageURL) return undefined;
  const src = resizeImage(imageURL, {
    cMode: 'limit',
    width: ICON_SIZE,
    height: ICON_SIZE,
    adjustToRetina: true,
  });
  return domUtil.createEl('img', '', null, { src, alt: '' });
}

function createGroup(label: FieldLabel, className: string) {
  const icon = createFieldIcon(label);
  const group = domUtil.createEl(
    'div',
    classNames('input-group', className, icon && 'with-icon custom-icon'),
  );
  const title = createTextEl('label', 'title', label.title);
  icon?.classList.add('field-icon');
  // The empty string stands in for a missing icon, because append() would print undefined as text.
  group.append(icon ?? '', title);
  return { group, title };
}

export function renderStaticField({ field, value, layoutClass }: ShownField, user: User): HTMLElement {
  // The first name's field stands for the whole name: it gets another title and class, shows
  // name(user) instead of its own value, and is not linked.
  const isName = field.slug === 'firstName';
  const label = {
    ...getFieldLabel(field),
    ...(isName && { title: we.i18n.get('profile.systemField.name') }),
  };
  const { group } = createGroup(label, classNames(isName ? 'fullName' : field.slug, 'readonly', layoutClass));
  const link = isName ? undefined : getFieldLink(field.format, value);
  if (!link) {
    const text = isName ? name(user, '-', { skipExternalID: true, skipVerificationEmail: true }) : value;
    group.append(createTextEl('div', 'input-readonly', text));
    return group;
  }
  const anchor = createTextEl('a', classNames('input-readonly', App.isTouchDevice && 'clickable'), value, {
    href: link.href,
    ...(link.opensWindow && { target: '_blank', rel: 'noopener noreferrer' }),
  });
  // The handler passes on useDefault only if the link asks for it; otherwise openLink gets null
  // and decides by itself.
  anchor.addEventListener('click', event => openLink(link.useDefault ? { useDefault: true } : null, event));
  group.append(anchor);
  return group;
}

export function renderEditableField({ field, value, layoutClass }: ShownField) {
  const { slug, format } = field;
  const { group, title } = createGroup(getFieldLabel(field), classNames(slug, layoutClass));
  const type = inputTypes[format];
  // Without a format neither data-format nor type is set. For 'uri' the result is a textarea with
  // inputmode 'url', for 'phone' an input of type 'tel'.
  const attributes = {
    id: slug,
    name: slug,
    ...(format && { 'data-format': format, type: type ?? 'text' }),
    ...(App.isIOS && { 'data-snap-ignore-onfocus': true }),
  };
  // Text areas ignore `type`; `inputmode` selects the matching on-screen keyboard.
  const input: ProfileInput =
    format === 'phone'
      ? domUtil.createEl('input', '', null, attributes)
      : domUtil.createEl('textarea', '', null, { ...attributes, rows: 1, inputmode: type ?? 'text' });
  // Set as a property, since a textarea has no value attribute.
  input.value = value;
  title.htmlFor = slug;
  // The input must exist by now, because createEmailHint also writes to it.
  if (format === 'email' && !we.authMgr.isSimpleCodeUser()) title.append(createEmailHint(input));
  group.append(input);
  // Makes the icon and the padding of the group focus the input too.
  group.addEventListener('click', () => input.focus());
  return { group, input };
}

function createEmailHint(input: ProfileInput): HTMLElement {
  const hint = we.i18n.get('profile.email-hint');
  // Gives screen readers the hint, as the visible question mark is hidden from them.
  input.setAttribute('aria-description', hint);
  const mark = createTextEl('span', 'help-mark', '?', { title: hint, 'aria-hidden': true });
  // Touch screens show no tooltips.
  mark.addEventListener('click', () => new Growl(hint, { type: GrowlType.Light }));
  return mark;
}
