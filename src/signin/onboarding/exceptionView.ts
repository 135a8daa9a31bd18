/** Converts errors with which the backend requires further data, such as a new password, to sign-in views. */
import { App } from '~/foundation/app/App';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { FormField, FormLink, LinkParameter } from '~/foundation/server/records';
import type { SignInView } from './SignInView';

/** Fields with a fixed order. All others are placed before the password. */
const knownFields = ['firstName', 'lastName', 'userName', 'emails/primary', 'emails.primary', 'secret'];

export type StepException = ApiError & Pick<SignInView, 'localization'>;

export function toExceptionView(exception: StepException): SignInView {
  const links: Record<string, FormLink> = { ...exception.links };
  if (we.api.isPasswordRequiredException(exception)) links.change_password = getPasswordLink();
  for (const [action, link] of Object.entries(links))
    if (link.parameters && !link.form) links[action] = { ...link, form: toForm(link.parameters) };

  const { type, sessionID, localization } = exception;
  const view: SignInView = {
    id: type,
    type: 'form',
    display: 'embedded',
    links,
    isStep: true,
    sessionID,
    localization,
  };
  const actions = Object.keys(links);
  const form = links[actions[0]]?.form;
  return actions.length === 1 && form?.length === 1 ? withTextsOf(form[0], view, actions[0]) : view;
}

/** A view with a single field uses texts that name the field. */
function withTextsOf({ id }: FormField, view: SignInView, action: string): SignInView {
  const texts = {
    title: we.i18n.get(`new-signin.${view.id}_${id}_only.title`),
    description: we.i18n.get(`new-signin.${view.id}_${id}_only.description`),
  };
  const localization = { en_US: { label: we.i18n.get(`new-signin.${view.id}_${id}_only.button.${action}`) } };
  return {
    ...view,
    localization: { en_US: texts, ...view.localization },
    links: { [action]: { ...view.links[action], localization } },
  };
}

const getPasswordLink = (): FormLink => ({
  href: `${App.system.baseURL}/api/users/me`,
  method: 'POST',
  parameters: { secret: { required: true } },
});

function toForm(parameters: Record<string, LinkParameter>): FormField[] {
  const names = knownFields.filter(name => name in parameters);
  const others = Object.keys(parameters).filter(name => !knownFields.includes(name));
  const place = names.indexOf('secret');
  if (place < 0) names.push(...others);
  else names.splice(place, 0, ...others.reverse());
  return names.map(id => ({ ...(parameters[id] as Partial<FormField>), id, format: getFormat(id) }));
}

function getFormat(name: string): FormField['format'] {
  if (name.includes('email')) return 'email';
  return name === 'secret' || name === 'password' ? 'password' : 'text';
}
