/** Submits the login's forms for new users: with a company e-mail address or an access code. */
import { App } from '~/foundation/app/App';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { getDomain, keepBusy, naming, showMessage } from '../shared/formFeedback';
import { LoginSteps, readInput } from './LoginSteps';
import type { FieldDescriptor, LoginView } from './LoginView';
import type { PendingUser } from './prefill';

/**
 * What `_doSignup` sends, apart from the locale. With a simple access code the names may be empty
 * strings at first.
 */
interface NewUser {
  email: string;
  firstName: string;
  lastName: string;
  password: string;
}

const MESSAGE_DURATION = 10_000;

/**
 * Leads new users to `_doSignup` in one of three ways. An e-mail address is verified in two
 * requests, first alone and then with the code that was sent. A company handle with an access code
 * needs one request. Both continue with the profile form. A simple access code first tries to log
 * in and signs up only if that fails.
 */
export abstract class SignUpSteps extends LoginSteps {
  _submitSignupEmail = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.signup_email;
    const email = this._checkInput(view?.email);
    if (!email) return;
    this.run(view, 'signup.email.email.loading', () => we.api.verify({ email }))
      .done(() => {
        // Stored before the view changes, so that the values are in place when `showView` calls
        // `prefill`, and a later visit resumes at entering the code.
        LocalStore.setItem('login_view', 'signup_email_verify');
        LocalStore.setItem('login_email', email);
        this.showView('signup_email_verify');
        const message = we.i18n.get('signup.email.code.message');
        showMessage(message, { type: 'success', duration: MESSAGE_DURATION });
      })
      .fail(error => {
        if (error.type === 'UnknownDomainException')
          this._onError(naming(error, getDomain(email)), view?.email);
        else this._onError(error, error.type === 'UserAlreadyExistsException' ? view?.email : []);
      });
  };

  _submitVerify = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.signup_email_verify;
    const email = this._checkInput(view?.email);
    const code = email && this._checkInput(view?.code);
    if (!code) return;
    this.run(view, 'signup.email.code.loading', () => we.api.verify({ email, code }))
      .done(({ pendingUser }) => this.askForProfile(pendingUser))
      .fail(error => this._onError(error, isWrongCode(error) ? view?.code : []));
  };

  _submitBranchCode = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.signup_code;
    const handle = this._checkInput(view?.handle);
    const code = handle && this._checkInput(view?.code);
    if (!code) return;
    // Only the request uses lower case. `Shop` is sent as `shop`, while an error message names the
    // handle as it was typed.
    this.run(view, 'signup.code.loading', () => we.api.verify({ handle: handle.toLowerCase(), code }))
      .done(({ pendingUser }) => this.askForProfile(pendingUser))
      .fail(error => {
        if (error.type === 'BranchDoesNotExistException') this._onError(naming(error, handle), view?.handle);
        else if (isWrongCode(error))
          this._onError({ ...error, type: `${error.type}.accesscode` }, view?.code);
        else this._onError(error);
      });
  };

  /**
   * With `confirmsTerms`, the fields are checked before the terms appear, so nobody confirms them
   * for an incomplete form. After acceptance the method calls itself with false, reads the inputs
   * again and signs up.
   */
  _submitProfile = (confirmsTerms: boolean, event?: Event) => {
    event?.preventDefault();
    const view = this.views.signup_profile;
    const firstName = this._checkInput(view?.firstname, 'signup.firstname-input');
    const lastName = firstName && this._checkInput(view?.lastname, 'signup.lastname-input');
    const email = lastName && this._checkInput(view?.email);
    const password = email && this._checkInput(view?.password);
    if (!password) return;
    if (confirmsTerms)
      return this._showTermsConfirmation((close, click) => {
        this._submitProfile(false, click);
        close?.();
      });
    // `run` is not used here because `_doSignup` releases the button itself when its answer
    // arrives.
    const release = keepBusy(view?.primaryButton, we.i18n.get('login.loading'));
    this._doSignup({ email, firstName, lastName, password }, release);
  };

  /** Each access code has its own account, which is created the first time. */
  _submitSimpleCodeLogin = (event?: Event) => {
    event?.preventDefault();
    const view = this.views.simple_code;
    const code = view?.code && readInput(view.code);
    if (!code) return void this._onError(we.i18n.get('login.simplecode.empty'), view?.code);
    // A function, because the button may have to become busy a second time, after the terms have
    // been confirmed.
    const keepViewBusy = () => keepBusy(view.primaryButton, we.i18n.get('signup.simplecode.submit.loading'));
    const release = keepViewBusy();
    const option = App.getWhitelabelOption('simpleCodeLogin');
    if (!option) return this._verifySimpleCodeLogin(code, undefined, release, keepViewBusy);
    // The account follows entirely from the slug and the code: `shop` and `A1` give a local part
    // of `simplecode-shop+A1`. The same code must always lead to the same address and password, or
    // a returning user would not reach the existing account.
    const email = `simplecode-${App.branchSlug ?? ''}+${code}@${option.mailDomain}`;
    const password = option.secretPrefix + code;
    we.api
      .login(email, password)
      .done(release)
      .fail(error => {
        // Taken as the first use of the code, so the account is created. The button stays busy,
        // and releasing it becomes the task of the called method.
        if (error.type === 'LoginFailedException')
          return this._verifySimpleCodeLogin(code, { email, password }, release, keepViewBusy);
        release();
        this.onSignInError(error, []);
      });
  };

  /** Without `account`, users choose e-mail address and password themselves, as with other access codes. */
  _verifySimpleCodeLogin(
    code: string,
    account: Pick<NewUser, 'email' | 'password'> | undefined,
    release: () => void,
    keepViewBusy: () => () => void,
  ) {
    const handle = App.branchSlug ?? '';
    we.api
      .verify({ handle, code })
      .done(({ pendingUser }) => {
        if (!account) {
          release();
          return this.askForProfile(pendingUser);
        }
        // The backend may know no names. Empty ones are sent nevertheless, and if the sign-up
        // rejects them, `_doSignup` asks for them.
        const { firstName = '', lastName = '' } = pendingUser ?? {};
        const user = { ...account, firstName, lastName };
        if (!this.termsConfirmation) return this._doSignup(user, release, true);
        // The button must not stay busy while the terms are open, since the user may decline them.
        // Acceptance makes it busy again.
        release();
        this._showTermsConfirmation(close => {
          close?.();
          this._doSignup(user, keepViewBusy(), true);
        });
      })
      .fail(error => {
        release();
        if (error.type === 'BranchDoesNotExistException') this._onError(naming(error, handle));
        else this._onError(error, isWrongCode(error) ? this.views.simple_code?.code : []);
      });
  }

  _doSignup(user: NewUser, release: () => void, isSimpleCode = false) {
    // Remembered now, because another view may be showing by the time an error arrives.
    const view: LoginView | undefined = this.curViewObj;
    const goOn = (answer: SessionInfo) => {
      release();
      we.afterSignupStep(answer);
    };
    we.api
      .signup({ ...user, locale: we.i18n.getLanguage().locale })
      .done(answer => {
        // For simple codes, neither the view nor the generated address is stored for the next
        // login. Mails can only be turned off with a session, and the button stays busy until that
        // request has finished.
        if (isSimpleCode) return answer.sessionID ? stopMails(answer, goOn) : goOn(answer);
        LocalStore.setItem('login_view', 'login');
        LocalStore.setItem('login_email', user.email);
        goOn(answer);
      })
      .fail(error => {
        release();
        const missing = error.type === 'MissingParameterException' && error.extended?.parameterName;
        // Missing names are a normal case with simple codes and lead to a form instead of an
        // error. A missing `companyName` gets a general message, as `NewUser` has no such value
        // for the user to correct.
        if (isSimpleCode && (missing === 'firstName' || missing === 'lastName')) this.askForNames(user);
        else if (missing === 'companyName') this._onError({ type: 'unknown-error' });
        else this._onError(error, error.type === 'MailAddressAlreadyKnownException' ? view?.email : []);
      });
  }

  /** The company may not have named the person for whom the access code is. */
  private askForNames(user: NewUser) {
    const nameField = (key: string): FieldDescriptor => ({
      type: 'text',
      placeholder: we.i18n.get(`signup.profile.${key}.placeholder`),
    });
    const submit = (event?: Event) => {
      event?.preventDefault();
      const firstName = this._checkInput(view.firstname, 'signup.firstname-input');
      const lastName = firstName && this._checkInput(view.lastname, 'signup.lastname-input');
      if (!lastName) return;
      const release = keepBusy(view.primaryButton, we.i18n.get('login.loading'));
      this._doSignup({ ...user, firstName, lastName }, release, true);
    };
    const view: LoginView = {
      inputs: { firstname: nameField('firstname'), lastname: nameField('lastname') },
      buttons: [{ type: 'submit', text: we.i18n.get('signup.profile.submit'), action: submit }],
    };
    // Clears a user stored by `askForProfile` before `showView` calls `prefill` for this form.
    LocalStore.setItem('login_user', null);
    this.views.signup_profile = view;
    this.showView('signup_profile');
  }

  /**
   * View and user are stored first, so that the profile form can be prefilled and a later visit
   * can resume there.
   */
  private askForProfile(user: PendingUser | undefined) {
    LocalStore.setItem('login_view', 'signup_profile');
    LocalStore.setItem('login_user', user);
    this.showView('signup_profile');
  }
}

const isWrongCode = ({ type }: ApiError) => type === 'InvalidVerificationCodeException';

/** Turns off e-mail notifications, because nobody reads the mail of such an account. */
function stopMails(answer: SessionInfo, goOn: (answer: SessionInfo) => void) {
  const notifications = { email: false };
  const { sessionID, user } = answer;
  we.api
    .updateUserConfig({
      notifications,
      notificationSettings: { posts: { email: false } },
      sessionID,
      skipToken: true,
    })
    .done(() => {
      // The same answer is passed on below, so its user has to reflect the new setting.
      if (user?.config?.notifications?.email) user.config.notifications = notifications;
    })
    .always(() => goOn(answer));
}
