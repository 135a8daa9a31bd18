/** The views of the login page: what each one asks for, and its elements once it is drawn. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { ConfirmTerms } from '../sso/SSOForm';

export type ViewName =
  | 'sso'
  | 'signin'
  | 'recover'
  | 'change_password'
  | 'complete_profile'
  | 'simple_code'
  | 'signup'
  | 'signup_email'
  | 'signup_email_verify'
  | 'signup_code'
  | 'signup_profile'
  | 'login_reset'
  | 'login'
  | 'login_reset_done'
  | 'signup_groups';

export type ProfileFieldName =
  'firstName' | 'lastName' | 'userName' | 'emails.primary' | 'emails/primary' | 'secret';

type FieldName =
  | ProfileFieldName
  | 'identifier'
  | 'recoveryCode'
  | 'email'
  | 'password'
  | 'code'
  | 'handle'
  | 'firstname'
  | 'lastname';

/** Everything but the title and the way to reveal a password becomes an attribute of the input. */
export interface FieldDescriptor {
  type: 'text' | 'email' | 'password' | 'person';
  title?: string;
  placeholder?: string;
  value?: string;
  readonly?: boolean;
  disabled?: boolean;
  tabindex?: string;
  revealable?: boolean;
  autocomplete?: string;
  autocorrect?: string;
  autocapitalize?: string;
  spellcheck?: string;
}

type Action = (event?: Event) => unknown;

export interface ButtonDescriptor {
  type?: 'submit';
  text: string;
  action: Action;
  asLink?: boolean;
  cssClass?: string;
}

/** Once drawn, it has the input of each field under the field's name. */
export interface LoginView extends Partial<Record<FieldName, HTMLInputElement>> {
  form?: HTMLElement;
  text?: string;
  /** As markup. */
  description?: string;
  inputs?: Partial<Record<FieldName, FieldDescriptor>>;
  buttons?: (ButtonDescriptor | false | undefined)[];
  submitAction?: Action;
  primaryButton?: HTMLElement;
  /** Leads an open single sign-on back to its start. */
  restartAction?: () => void;
  /** Views of the providers that stand beside the password. */
  ssoViews?: LoginView[];
  /** Their container, once drawn. */
  ssoForm?: HTMLElement;
}

export type LoginViews = Partial<Record<ViewName, LoginView>>;

/** What the views call on their page. */
export interface LoginActions {
  termsConfirmation: unknown;
  _showTermsConfirmation: ConfirmTerms;
  /** Whether this opening of the page offers the view. */
  allows(name: ViewName): boolean;
  showView(name: ViewName, event?: Event): void;
  _submitSignin: Action;
  _submitRecover: Action;
  _submitChangePassword: Action;
  _submitReset: Action;
  _submitLogin: Action;
  _submitSignupEmail: Action;
  _submitVerify: Action;
  _submitBranchCode: Action;
  _submitProfile(confirmsTerms: boolean, event?: Event): unknown;
  _submitSimpleCodeLogin: Action;
  _submitCompleteProfile(link?: HypermediaLink, event?: Event): unknown;
}
