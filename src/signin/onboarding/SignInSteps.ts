/** Submits the views and handles the response: shows the next step or the choice of groups, or opens the app. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import uiUtil from '~/ui/util/ui';
import type { FloatingLabelField } from '~/ui/widgets/inputs/FloatingLabelField';
import {
  getDomain,
  keepBusy,
  naming,
  reportError,
  showMessage,
  toCodeError,
  wasCancelled,
} from '../shared/formFeedback';
import { openGroupChooser } from '../shared/groupChooser';
import type { StepException } from './exceptionView';
import { getStepFields, identifierFields, isCode } from './fields';
import { getConfiguredViews, type SignInView, type SubmittedValues } from './SignInView';
import { codeStepKey, SignInViews } from './SignInViews';
import { setsSessionCookie, submitSessionForm } from './sessionForm';

/** The submitted values and the view's id. */
type Submission = SubmittedValues & { view?: string };
/** A session, a changed user record, or the response to the first of two steps. */
type StepAnswer = Partial<SessionInfo> & { identifier?: string };

interface CodeStep {
  view: string;
  /** Never the code. */
  values: Record<string, string | undefined>;
  time: number;
}
const CODE_LIFETIME = 3_600_000;

const credentialsKey = 'signin_credentials';
const profileStep = 'InputRequiredException';

/** The fields to which each error refers. */
const refusedFields: Record<string, string[] | undefined> = {
  LoginFailedException: ['identifier', 'slug', 'secret'],
  InvalidVerificationCodeException: ['recoveryCode', 'secret'],
  BranchDoesNotExistException: ['slug'],
  UnknownDomainException: ['emails/primary', 'emails.primary'],
};

const isPassword = (view: SignInView, name: string, { field }: FloatingLabelField) =>
  !!field?.autocomplete.endsWith('-password') && !isCode(view, name);

export abstract class SignInSteps extends SignInViews {
  _onSubmitView(
    viewOrID: SignInView | string,
    link?: HypermediaLink,
    form?: HTMLFormElement | null,
    event?: Event,
  ) {
    event?.preventDefault();
    const view = typeof viewOrID === 'string' ? this.viewsByID[viewOrID] : viewOrID;
    if (!view || !link) return;
    const values = this.readValues(view);
    if (!values) return;

    const clicked = event?.target instanceof Element ? event.target.closest('button') : null;
    const button = clicked ?? this.buttonsByViewID[view.id]?.[link.action];
    const release = keepBusy(button, `${button?.innerHTML} ...`);
    const submission: Submission = { ...values, view: view.id };
    // The user may have gone to another view meanwhile.
    const isShown = () => !!this.viewsByID[view.id];
    const postForm = () => setsSessionCookie(view, this.params) && submitSessionForm(form);
    link
      .perform<StepAnswer | null>(values)
      .done(answer => {
        // The pending profile step, which other rejected requests may have triggered, is done as well.
        if (view.id === profileStep) this.forgetProfileStep();
        const leaves = !NativeBridge.isSecondaryBridge && postForm();
        if (leaves) return this._storeSigninCredentials(submission);
        release();
        if (isShown() || answer?.user) this._afterSignin(link, submission, answer);
      })
      .fail((failure: ApiError = { type: ClientErrorType.unknown }) => {
        const error = 'slug' in values ? toCodeError(failure) : failure;
        if (we.api.isBreakingException(error)) {
          this._storeSigninCredentials(submission);
          LocalStore.setItem(codeStepKey, null);
          if (this.adoptCookieSession(error) && postForm()) return;
        }
        release();
        if (!isShown()) return;
        if (wasCancelled(error)) {
          this.emptyPasswords(view);
          if (!this.isStepOpen()) return;
          // The sign-in is rendered again, with the name.
          this._storeSigninCredentials(submission);
        }
        const fields = this.findRefusedFields(view, error);
        // A value from a link is hidden, but has to be corrected now.
        for (const field of fields) field.getWidget()?.closest('.hidden')?.classList.remove('hidden');
        const typed = fields[0]?.getValue() ?? '';
        const name = error.type === 'UnknownDomainException' ? getDomain(typed) : typed;
        this._onError(naming(error, name), fields);
      });
  }

  /** Returns the value to send, or false. */
  _checkFieldValue(field: FloatingLabelField): string | false {
    const input = field.field;
    if (!(input instanceof HTMLInputElement)) return false;
    const value = field.getValue();
    if (input.type === 'email') {
      const isFine = uiUtil.emailValidation.test(value) || !field.required;
      return isFine ? value : this._onError({ type: 'new-signin.email-input' }, [field]);
    }
    if (input.type === 'password' && !value)
      return this._onError({ type: 'new-signin.secret-input' }, [field]);
    return value || false;
  }

  _onError(error: GrowlMessage, fields: FloatingLabelField[] = []): false {
    uiUtil.scrollToTop(App.isMobile ? this.content : undefined);
    if (typeof error === 'object' && we.api.isBreakingException(error)) {
      this._renderViewFromException(error as StepException);
      return false;
    }
    if (this.leavesEndedStep(error)) return false;
    return reportError(
      error,
      fields.map(field => () => field.highlight(App.isIOS)),
    );
  }

  _afterSignin(link?: HypermediaLink | null, submission?: Submission | null, answer?: StepAnswer | null) {
    if (this._handleForcedCompleteProfile(answer)) return;
    if (submission?.view && getStepFields({ id: submission.view }))
      return this.goToSecondStep(submission.view, submission, answer);
    if (submission) this._storeSigninCredentials(submission);
    if (!answer?.user) {
      const sessionID = link?.sessionID ?? answer?.sessionID;
      const { stepsLeft } = this;
      we.api
        .discover({ sessionID, skipToken: true }, { sessionProcessing: false })
        .done(session => {
          if (stepsLeft !== this.stepsLeft) return;
          if (session?.user || we.api.isBreakingException(session))
            this._afterSignin(null, submission, session);
          else this.startAgain(sessionID, { type: 'SessionInvalidException' });
        })
        .fail(error => void this._onError(error));
      return;
    }

    const session = answer as SessionInfo;
    we.authMgr.forgetOpenSteps();
    if (this.stoodAboveApp() && answer.user.id === we.authMgr.getUserId()) {
      we.authMgr.continueIn(session);
      we.authMgr.updateUser(answer.user);
      if (this.dialog) this.dialog._positive();
      else this._onClose();
    } else if (this.choosesGroups(session)) void this.showGroupChooser(session);
    else we.api.obtainSessionInfo(session);
  }

  afterSSO(sessionID: string) {
    this._afterSignin(null, null, { sessionID });
  }

  async showGroupChooser(answer: SessionInfo) {
    const manager = await openGroupChooser(answer);
    const form = manager.getWidget(true);
    form.classList.add('signin-form');
    const { sessionID } = answer;
    const view: SignInView = {
      id: 'choose-groups',
      type: 'form',
      display: 'embedded',
      links: {},
      form,
      isStep: true,
      sessionID,
    };
    const button = this._renderLinkButton(view, 'submit', { href: '' }, form);
    button.addEventListener('click', () => this._afterSignin(null, null, { sessionID }));
    this._renderViews({ views: [view] });
    if (this.dialog) manager.dialog = this.dialog;
    manager.init(answer, { skipDiscoverProcessing: true });
  }

  /** Stores the identifiers used to sign in, never the password. */
  _storeSigninCredentials({ view, ...values }: Submission) {
    if (view !== 'signin' && view !== profileStep) return;
    const former = view === 'signin' ? null : LocalStore.getItem<SubmittedValues>(credentialsKey);
    const entered = identifierFields.flatMap(name => (values[name] ? [[name, values[name]]] : []));
    LocalStore.setItem(credentialsKey, { ...former, ...Object.fromEntries(entered) });
  }

  _restoreSigninCredentials() {
    const stored = LocalStore.getItem<Record<string, string>>(credentialsKey);
    this.params.signin = { ...stored, ...this.params.signin };
  }

  /** Returns the view in which a code was requested before the restart, if it has its own page. */
  protected restoreCodeStep(): SignInView[] | undefined {
    const step = LocalStore.getItem<CodeStep>(codeStepKey);
    const isValid = !!step && Date.now() - step.time < CODE_LIFETIME;
    const configured = getConfiguredViews();
    const views = configured.flatMap(view => [view, this._getRecoveryView(view) ?? []].flat());
    const view = isValid && views.find(({ id }) => id === step.view);
    if (!view) return undefined;
    this.params[view.id] = { ...step.values, ...this.params[view.id] };
    const isInList = configured.includes(view) && view.display === 'embedded';
    return isInList ? undefined : [{ previousViews: configured, ...view }];
  }

  /** Renders the step that the user has to complete first. Returns whether there is one. */
  _handleForcedCompleteProfile(answer?: StepAnswer | null): boolean {
    const pending = (we._completeProfileLink as HypermediaLink | undefined)?.entity;
    const exception = pending ?? (we.api.isBreakingException(answer) ? answer : undefined);
    if (!exception) return false;
    this._renderViewFromException({ ...exception } as StepException);
    this.forgetProfileStep();
    return true;
  }

  /**
   * Renders the form for a new password, if it was required at the start of the app. It applies to the current session.
   */
  protected handleForcedPassword(): boolean {
    const sessionID = we.authMgr.getSessionID();
    if (!sessionID || !LocalStore.getItem('enforce-change-password')) return false;
    this._renderViewFromException({ type: 'PasswordRequiredException', sessionID });
    return true;
  }

  protected renderSignIn() {
    this.params = {};
    this._restoreSigninCredentials();
    this._renderViews({ views: getConfiguredViews() });
    this.focusView();
  }

  private forgetProfileStep() {
    we._completeProfileLink = undefined;
    LocalStore.setItem('enforce-complete-profile', null);
  }

  /** After declined terms, whoever comes next could reveal them. A code stays, as it may have come with a link. */
  private emptyPasswords(view: SignInView) {
    for (const [name, field] of Object.entries(this.fieldsByViewID[view.id] ?? {})) {
      if (!isPassword(view, name, field)) continue;
      field.setValue('');
      delete this.params[view.id]?.[name];
    }
  }

  /** Returns undefined if a required value is missing. */
  private readValues(view: SignInView): SubmittedValues | undefined {
    const values: SubmittedValues = {};
    for (const [name, field] of Object.entries(this.fieldsByViewID[view.id] ?? {})) {
      // Pasted texts often end with a blank. In a password it counts. A form post sends the fields' own values.
      const typed = field.getValue();
      if (!isPassword(view, name, field) && typed !== typed.trim()) field.setValue(typed.trim());
      const value = this._checkFieldValue(field);
      if (value) values[name] = value;
      else if (field.required) return void this._onError({ type: 'MissingParameterException' }, [field]);
      else if (name === 'emails/primary') values[name] = null;
    }
    return { ...values, locale: we.i18n.getLanguage().locale };
  }

  private findRefusedFields({ id }: SignInView, { type, extended }: ApiError): FloatingLabelField[] {
    const { parameterName } = extended ?? {};
    const names = parameterName ? [parameterName] : refusedFields[type];
    const fields = this.fieldsByViewID[id] ?? {};
    return (names ?? []).flatMap(name => fields[name] ?? []);
  }

  /** For session cookies: adopts the session of the open step, for which the following form post sets the cookie. */
  private adoptCookieSession({ sessionID, csrfToken }: ApiError): boolean {
    const { authMgr } = we;
    if (!authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE)) return false;
    if (sessionID && sessionID !== authMgr.getSessionID()) authMgr.patchSessionID(sessionID);
    if (csrfToken) authMgr.setCsrfToken(csrfToken);
    return true;
  }

  private goToSecondStep(view: string, submission: Submission, answer?: StepAnswer | null) {
    const name = getStepFields({ id: view })?.identifier ?? '';
    const values = { [name]: submission[name] ?? undefined };
    this.params[view] = { ...this.params[view], ...values };
    // Phones drop the app while people read the e-mail.
    if (App.isMobile) LocalStore.setItem(codeStepKey, { view, values, time: Date.now() } satisfies CodeStep);
    this._refreshViews();
    this.focusView();
    if (view !== 'bonding' && answer?.identifier === 'emails/primary')
      showMessage(we.i18n.get('new-signin.recovery.sent-email'), { type: 'warning' });
  }

  /** Whether the user has signed in again without leaving the app. */
  private stoodAboveApp(): boolean {
    const page = NavigationMgr.getPage();
    const isAbove = !!page && (page.id !== this.id || !!page.widget?.classList.contains('overlay'));
    return isAbove && document.documentElement.classList.contains('loggedin');
  }

  private choosesGroups({ user, groups }: SessionInfo): boolean {
    const isOffered = user?.branch?.config?.signupGroupsActive && user.config?.signupGroupsActive;
    return !!isOffered && !!groups?.total;
  }
}
