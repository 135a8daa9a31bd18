/** Prefills a view's fields with previously typed values, also from an earlier visit, but never with passwords. */
import type { User } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { toPlainText } from '~/ui/util/text/plainText';
import type { LoginView, LoginViews, ViewName } from './LoginView';
import { loginFlags } from './loginFlags';

/** A person whose e-mail address or access code was accepted, but who has no account yet. */
export type PendingUser = Pick<User, 'firstName' | 'lastName'> & { credentials?: { email?: string } };

const getStored = (key: string) => LocalStore.getItem<string>(key) ?? '';

export function prefill(name: ViewName, views: LoginViews, formerView?: LoginView) {
  const view = views[name] ?? {};
  const { identifier, email } = view;
  const forgets = loginFlags.completesProfile;

  if (identifier && name === 'signin')
    identifier.value = forgets ? '' : identifier.value || getStored('signin_identifier');
  if (identifier && name === 'recover')
    identifier.value ||= formerView?.identifier?.value || getStored('signin_identifier');
  // A read-only address is the one to which the last code was sent.
  if (email && (name === 'login' || name === 'signup_email_verify'))
    email.value = (!email.readOnly && email.value) || getStored('login_email');
  if (email && name === 'login_reset')
    email.value = forgets ? '' : email.value || views.login?.email?.value || getStored('login_email');

  if (name === 'signup_profile') fillInPendingUser(view);
  const secret = { signin: view.secret, recover: view.recoveryCode, change_password: view.password }[
    name as string
  ];
  if (secret) secret.value = '';
}

function fillInPendingUser({ firstname, lastname, email }: LoginView) {
  const user = LocalStore.getItem<PendingUser>('login_user');
  const known = [
    [firstname, toPlainText(user?.firstName)],
    [lastname, toPlainText(user?.lastName)],
    [email, user?.credentials?.email],
  ] as const;
  for (const [input, value] of known) {
    if (!input || (!value && !input.readOnly)) continue;
    // A read-only value belongs to the person whose code was entered before.
    input.value = value ?? '';
    setReadOnly(input, !!value);
  }
}

/** Read-only fields are skipped by the Tab key. */
export function setReadOnly(input: HTMLInputElement, isReadOnly: boolean) {
  input.readOnly = isReadOnly;
  input.tabIndex = isReadOnly ? -1 : 0;
  input.parentElement?.classList.toggle('readonly', isReadOnly);
}
