/** Submits the login's forms for people with an account: signing in, and recovering or changing the password. */
import type { GrowlMessage } from '~/foundation/app/growlStore';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { ApiCall } from '~/foundation/server/api/call';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { User } from '~/foundation/server/records';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';
import { confirmTerms } from '../shared/confirmTerms';
import { keepBusy, reportError, wasCancelled } from '../shared/formFeedback';
import { getParameters } from './completeProfileView';
import { LoginPage } from './LoginPage';
import type { LoginView, ProfileFieldName } from './LoginView';
import { loginFlags } from './loginFlags';

type Input = HTMLInputElement | undefined;

/** Pasted texts often end with a blank. In a password it counts, also while that is visible. */
export const readInput = ({ name, value }: HTMLInputElement) =>
  name === 'password' || name === 'secret' ? value : value.trim();

/**
 * The submit handlers check their fields in order, send the request through `run` and pass
 * failures to `_onError` or `onSignInError`. They are arrow functions in fields, so they keep
 * `this` when views use them as callbacks. Since a failed check yields false, the `&&` chains stop
 * at the first bad field and just one error is shown.
 */
export abstract class LoginSteps extends LoginPage {
  /** Returns the value, or false if it is missing or invalid. Shows an error if there is a text for it. */
  _checkInput(input: Input, errorType?: string): string | false {
    if (!input) return false;
    const { type } = input;
    const value = readInput(input);
    if (type === 'email')
      return uiUtil.emailValidation.test(value) ? value : this._onError({ type: 'login.email-input' }, input);
    const message = errorType ?? (type === 'password' && `${this.curView?.split('_')[0]}.password-input`);
    return value || (!!message && this._onError({ type: message }, input));
  }

  /**
   * The result is always false, so that `_checkInput` can return it directly as a failed check.
   * Nothing is reported if `leavesEndedStep` has dealt with the error.
   */
  _onError(error: GrowlMessage, fields: Input | Input[] = []): false {
    if (this.leavesEndedStep(error)) return false;
    // After declined terms, whoever comes next could reveal the password.
    const { password, secret } = this.curViewObj ?? {};
    if (wasCancelled(error)) for (const input of [password, secret]) if (input) input.value = '';
    // Accepts one field, a list or nothing. The parent element is highlighted rather than the
    // input itself.
    const groups = [fields].flat().map(field => field?.parentElement);
    return reportError(
      error,
      groups.map(group => () => uiUtil.highlight(group)),
    );
  }

  /** `onAccept` receives a function that closes the confirmation, and the click event. */
  _showTermsConfirmation = (
    onAccept: (close?: () => void, event?: Event) => unknown,
    isForced?: boolean,
  ): void => {
    // Without terms to confirm, `onAccept` runs at once and gets no arguments, which is why
    // callers write `close?.()`. In the reworked login the confirmation appears only when forced.
    if (!this.termsConfirmation || (loginFlags.isReworked && !isForced)) onAccept();
    else confirmTerms(this.termsConfirmation, onAccept);
  };

  _submitSignin = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.signin;
    const identifier = this._checkInput(view?.identifier, 'signin.identifier-input');
    // Stays false if the identifier is missing, so the second field is not checked and a single
    // test below covers both.
    const secret = identifier && this._checkInput(view?.secret, 'signin.secret-input');
    if (!secret) return;
    const { locale } = we.i18n.getLanguage();
    this._showTermsConfirmation(close => {
      close?.();
      this.run(view, 'signin.loading', () => we.api.signin(identifier, secret, { locale }))
        .done(answer => we.afterSignupStep(answer))
        .fail(error => this.onSignInError(error, [view?.identifier, view?.secret]));
    });
  };

  _submitLogin = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.login;
    const email = this._checkInput(view?.email);
    const password = email && this._checkInput(view?.password);
    if (!password) return;
    this.run(view, 'login.loading', () => we.api.login(email, password)).fail(error =>
      this.onSignInError(error, [view?.email, view?.password]),
    );
  };

  _submitRecover = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.recover;
    const identifier = this._checkInput(view?.identifier, 'recover.identifier-input');
    const code = identifier && this._checkInput(view?.recoveryCode, 'recover.recovery-code-input');
    if (!code) return;
    this.run(view, 'recover.loading', () => we.api.recover(identifier, code)).fail(error => {
      const { sessionID } = error;
      // This error is the expected way forward: the recovery code was accepted and a new password
      // is due. Only the session ID is handed on, as the session in which the password is set.
      if (we.api.isPasswordRequiredException(error)) this.askForPassword({ sessionID });
      else this._onError(error);
    });
  };

  _submitChangePassword = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.change_password;
    const password = this._checkInput(view?.password, 'recover.password.password-input');
    if (!password) return;
    // Noted before the request and compared when the answer arrives. If it has changed by then,
    // the answer belongs to a step that is over and must not move the user on.
    const { stepsLeft } = this;
    const discover = () => we.api.discover({ skipToken: true }, { sessionProcessing: false });
    // Both calls form one chain, so the button stays busy until the second has finished, and a
    // failure of either reaches the same handler.
    this.run(view, 'recover.password.loading', () => we.api.updatePassword(password).then(discover))
      .done(answer => {
        if (stepsLeft === this.stepsLeft) we.afterSignupStep(answer);
      })
      .fail(error => {
        // A demand for further input is not shown as an error, just as in `onSignInError`.
        if (!we.api.isInputRequiredException(error)) this._onError(error);
      });
  };

  _submitReset = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.login_reset;
    const email = this._checkInput(view?.email);
    if (!email) return;
    this.run(view, 'login.reset.loading', () => we.api.resetPassword(email))
      .done(() => this.showResetDone(email))
      .fail(error => this._onError(error));
  };

  /** Uses the link of the form, or otherwise the pending one. */
  _submitCompleteProfile = (givenLink?: HypermediaLink, event?: Event) => {
    event?.preventDefault();
    const view = this.views.complete_profile;
    const link = givenLink ?? (we._completeProfileLink as HypermediaLink | undefined);
    if (!view || !link) return;
    const values: Record<string, string> = {};
    const parameters = getParameters(link);
    for (const name of Object.keys(view.inputs ?? {}) as ProfileFieldName[]) {
      const value = this._checkInput(view[name]);
      if (value) values[name] = value;
      else if (parameters[name]?.required)
        return void this._onError({ type: 'MissingParameterException' }, view[name]);
    }
    // As with the password, the answer counts only if no step has been left in the meantime.
    const { stepsLeft } = this;
    this.run(view, 'login.loading', () => link.perform<User>(values))
      .done(user => {
        if (stepsLeft === this.stepsLeft) this.finishProfile(link, user);
      })
      .fail(error => this._onError(error));
  };

  /** Disables the view's button until the call has finished. */
  protected run<T>(view: LoginView | undefined, busyKey: TextKey, call: () => ApiCall<T>): ApiCall<T> {
    const release = keepBusy(view?.primaryButton, we.i18n.get(busyKey));
    return call().always(release);
  }

  protected onSignInError(error: ApiError, fields: Input[]) {
    // The required form opens automatically.
    if (we.api.isInputRequiredException(error)) return;
    if (we.api.isPasswordRequiredException(error)) this.askForPassword(error);
    else this._onError(error, error.type === 'LoginFailedException' ? fields : []);
  }

  /** The new password is set in the session that the rejected request returned. */
  private askForPassword(session: Partial<ApiError>) {
    we.authMgr.applyTemporarySessionInfo(session);
    this.addView('change_password');
    this.showView('change_password');
  }

  private showResetDone(email: string) {
    const mode = loginFlags.isReworked ? 'signin' : 'login';
    const isSignIn = mode === 'signin';
    // Created anew for each reset, because the text contains the address and a view that is
    // already rendered would keep its old form.
    this.views.login_reset_done = {
      text: isSignIn ? we.i18n.get('signin.reset.done.header') : undefined,
      description: we.i18n.getMarkup(isSignIn ? 'signin.reset.done.title' : 'login.reset.done.title', [
        email,
      ]),
      buttons: [
        {
          text: we.i18n.get(isSignIn ? 'signin.reset.back' : 'login.reset.done.back'),
          action: event => this.showView(mode, event),
        },
      ],
    };
    this.showView('login_reset_done');
    // The next visit starts at the sign-in with this address. An input that is already rendered is
    // filled directly below.
    LocalStore.setItem('login_view', mode);
    LocalStore.setItem(mode === 'signin' ? 'signin_identifier' : 'login_email', email);
    const field = mode === 'signin' ? this.views.signin?.identifier : this.views.login?.email;
    if (field) field.value = email;
  }

  private finishProfile(link: HypermediaLink, user: User) {
    // As long as the link is set, `_initViews` and `_getInitialView` would bring the profile form
    // up again.
    we._completeProfileLink = undefined;
    LocalStore.setItem('enforce-complete-profile', null);
    // Without an app underneath, the sign-in continues in the session of the link, or in the
    // current one if the link has none. Above the app, updating the user and closing the login is
    // enough.
    if (!this.isAboveApp()) {
      we.afterSignupStep(undefined, link.sessionID ?? we.authMgr.getSessionID());
      return;
    }
    we.authMgr.updateUser(user);
    if (this.dialog) this.dialog._positive();
    else this._onClose();
  }

  /** Whether the user was asked to sign in again while using the app. */
  private isAboveApp(): boolean {
    const page = NavigationMgr.getPage();
    const isAbove = page?.id !== this.id || !!page.widget?.classList.contains('overlay');
    return isAbove && document.documentElement.classList.contains('loggedin');
  }
}
