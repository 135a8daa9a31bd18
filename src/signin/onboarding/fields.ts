/**
 * The fields of each view and their options. Some views have two steps: first the identifier, then the code sent by
 * e-mail.
 */
import type { FormField, FormLink } from '~/foundation/server/records';
import type { FloatingLabelFieldOptions } from '~/ui/widgets/inputs/FloatingLabelField';
import type { SignInView, ViewParams } from './SignInView';
import { getFieldSlug, getFieldTexts } from './viewTexts';

const recoverySteps = { identifier: 'identifier', code: 'recoveryCode' };
/** The fields of both steps, by view. */
const twoStepViews: Record<string, { identifier: string; code: string } | undefined> = {
  recovery_email: recoverySteps,
  recovery_mixed: recoverySteps,
  bonding: { identifier: 'emails/primary', code: 'secret' },
};

export const getStepFields = ({ id }: Pick<SignInView, 'id'>) => twoStepViews[id];

const fieldIcons: Record<string, string | undefined> = {
  identifier: 'person',
  firstName: 'person',
  userName: 'person',
  secret: 'password',
};
/** Fields that identify the user. They are not auto-corrected, and the page remembers their values. */
export const identifierFields = ['identifier', 'emails/primary', 'emails.primary', 'userName'];
const hiddenWhenFilled = ['slug'];

/** In these views the secret is a code that the company has sent. */
const codeViews = ['accesscode', 'bonding'];
export const isCode = ({ id }: Pick<SignInView, 'id'>, field: string) =>
  field === 'recoveryCode' || (field === 'secret' && codeViews.includes(id));

type FieldOptions = FloatingLabelFieldOptions & { name: string };

/** Returns the fields in display order, without those of a later step. */
export function getFields(view: SignInView, link: FormLink, params: ViewParams): FieldOptions[] {
  const entered = params[view.id] ?? {};
  const steps = getStepFields(view);
  const known = (name: string) => link.parameters?.[name]?.value || entered[name];
  const hasIdentifier = !!steps && !!known(steps.identifier);
  const waitsForCode = !!steps && hasIdentifier && !known(steps.code);

  return (link.form ?? []).flatMap((field, index) => {
    const isCode = field.id === steps?.code;
    if (isCode && !hasIdentifier) return [];
    const isDisabled = !!field.value || (index === 0 && waitsForCode);
    const value = field.value || entered[field.id] || '';
    return toOptions(view, { ...field, value, required: isCode || field.required }, isDisabled);
  });
}

function toOptions(view: SignInView, field: FormField, disabled: boolean): FieldOptions {
  const { id, format, value, required = false } = field;
  const slug = getFieldSlug(id);
  const { icon, ...texts } = getFieldTexts(view, field, required);
  const ownIcon = format === 'email' ? undefined : fieldIcons[slug];
  const isPassword = format === 'password';
  return {
    ...texts,
    icon: id === 'lastName' ? undefined : (icon ?? ownIcon ?? format),
    name: id,
    slug,
    type: format,
    value,
    disabled,
    required,
    revealable: isPassword,
    hidden: !!value && hiddenWhenFilled.includes(slug),
    preventCorrections: identifierFields.includes(slug) || slug === 'slug' || isCode(view, id),
    // Otherwise browsers fill the old password into the field for the new one.
    ...(isPassword && {
      fieldParams: { autoComplete: view.id === 'signin' ? 'current-password' : 'new-password' },
    }),
  };
}
