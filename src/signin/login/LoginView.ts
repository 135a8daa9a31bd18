/** The views of the login page: their fields and buttons, and their elements once rendered. */
import type { Markup } from '~/foundation/app/markup';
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

/** All properties except the title and the reveal button are set as attributes of the input. */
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

/** Once rendered, it also contains the input of each field under the field's name. */
export interface LoginView extends Partial<Record<FieldName, HTMLInputElement>> {
  form?: HTMLElement;
  text?: string;
  /** Markup. */
  description?: Markup;
  inputs?: Partial<Record<FieldName, FieldDescriptor>>;
  buttons?: (ButtonDescriptor | false | undefined)[];
  submitAction?: Action;
  primaryButton?: HTMLElement;
  /** Restarts an open single sign-on. */
  restartAction?: () => void;
  /** Views of the single sign-on providers that are offered in addition to the password. */
  ssoViews?: LoginView[];
  /** Their container, once rendered. */
  ssoForm?: HTMLElement;
}

export type LoginViews = Partial<Record<ViewName, LoginView>>;

/** Methods of the page that the views call. */
export interface LoginActions {
  termsConfirmation: unknown;
  _showTermsConfirmation: ConfirmTerms;
  /** Whether the view is currently offered. */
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
  /** A link back to the sign-in, for the steps that follow it. */
  createStepExit(sessionID?: string): ButtonDescriptor;
}
