/** The form for missing profile data. The backend's link contains the required fields and the values known so far. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { LinkParameter } from '~/foundation/server/records';
import type { FieldDescriptor, LoginActions, LoginView, ProfileFieldName } from './LoginView';

interface ProfileField extends FieldDescriptor {
  name: ProfileFieldName;
  textKey: string;
}

/** In display order. The backend has two names for the e-mail address. */
const profileFields: ProfileField[] = [
  { name: 'firstName', textKey: 'firstName', type: 'person', autocomplete: 'given-name' },
  { name: 'lastName', textKey: 'lastName', type: 'text', autocomplete: 'family-name' },
  { name: 'userName', textKey: 'userName', type: 'person', autocomplete: 'username' },
  { name: 'emails.primary', textKey: 'email', type: 'email', autocomplete: 'email' },
  { name: 'emails/primary', textKey: 'email', type: 'email', autocomplete: 'email' },
  { name: 'secret', textKey: 'secret', type: 'password', revealable: true, autocomplete: 'new-password' },
];

/**
 * Without a link the result is empty, so a lookup gives undefined instead of failing.
 */
export const getParameters = (link: HypermediaLink | undefined) =>
  (link?.data.parameters ?? {}) as Partial<Record<ProfileFieldName, LinkParameter>>;

/**
 * Builds the view as plain data, whose `inputs` renderView can turn into elements. `isEnforced`
 * changes nothing but the hint.
 */
export function createCompleteProfileView(
  page: LoginActions,
  link: HypermediaLink,
  isEnforced: boolean,
): LoginView {
  const parameters = getParameters(link);
  const inputs: LoginView['inputs'] = {};
  // `name` and `textKey` are taken out here because renderView writes the rest of a descriptor to
  // the input as attributes.
  for (const { name, textKey, ...field } of profileFields) {
    const parameter = parameters[name];
    // Fields that the link does not ask for are left out. If it has both names of the address,
    // `emails.primary` wins, so that the form shows one e-mail field.
    if (!parameter || (name === 'emails/primary' && parameters['emails.primary'])) continue;
    const placeholder = we.i18n.get(`signin.profile.field.${textKey}.placeholder`);
    // A known value is shown but cannot be edited. An empty string counts as unknown, and
    // spreading undefined then adds nothing, which leaves an editable field.
    const known = parameter.value ? { value: String(parameter.value), disabled: true } : undefined;
    inputs[name] = { ...field, placeholder, ...known };
  }
  return {
    text: we.i18n.get('signin.profile.title'),
    description: isEnforced ? we.i18n.get('signin.profile.hint') : undefined,
    inputs,
    buttons: [
      {
        type: 'submit',
        text: we.i18n.get('signin.profile.submit'),
        action: event => page._submitCompleteProfile(link, event),
      },
      page.createStepExit(link.sessionID),
    ],
  };
}
