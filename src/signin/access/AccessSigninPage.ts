/**
 * The page of the access area, on which people with an access code create their account: they enter the code, complete
 * their profile, choose their groups, and learn where to get the app.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { endStepSession, forgetOpenStep } from '~/foundation/server/openStep';
import type { LinkParameter, SessionInfo } from '~/foundation/server/records';
import { signInAtNextStart } from '~/foundation/server/session/signInAtNextStart';
import { signInOffer } from '~/foundation/server/signInOffer';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { Page } from '~/navigation/page';
import uiUtil from '~/ui/util/ui';
import type { FloatingLabelField } from '~/ui/widgets/inputs/FloatingLabelField';
import { findFocus } from '../shared/findFocus';
import {
  keepBusy,
  naming,
  removeMessage,
  reportError,
  toCodeError,
  wasCancelled,
} from '../shared/formFeedback';
import { openGroupChooser } from '../shared/groupChooser';
import '../shared/signIn.css';
import './access.css';
import { type AccessInput, type AccessView, type AccessViewName, renderAccessView } from './accessView';
import { renderSuccess } from './successView';

const root = document.documentElement;

/** Profile data that the backend can ask for, in form order. */
const profileInputs: AccessInput[] = [
  { slug: 'firstName', icon: 'person' },
  { slug: 'lastName' },
  { slug: 'userName', icon: 'person', preventCorrections: true },
  { slug: 'emails.primary', icon: 'email', preventCorrections: true },
  { slug: 'emails/primary', icon: 'email', preventCorrections: true },
  { slug: 'secret', icon: 'password', type: 'password', revealable: true, preventCorrections: true },
];

const endedSession = { type: 'SessionInvalidException' };

/** Opens the sign-in of the app, for people whose account exists already. */
function openSignIn(sessionID?: string, reason?: GrowlMessage) {
  forgetOpenStep(sessionID);
  if (reason) LocalStore.setItem('showErrorAfterLogout', reason);
  signInAtNextStart();
  // They have a password, also where others sign in with a code.
  LocalStore.setItem('login_view', 'login');
  location.replace('/login');
}

const getParameters = (link: HypermediaLink) =>
  (link.data.parameters ?? {}) as Record<string, LinkParameter | undefined>;

class AccessSignIn implements Page {
  readonly id = 'signin';
  readonly title = we.i18n.get('signin.title');
  widget: HTMLElement | null = null;
  content: HTMLElement | null = null;
  /**
   * Whether the browser submits the form with the access code itself, so that the response can set a session cookie.
   */
  isRedirectForm = false;
  private _currentView?: AccessView;
  /** The code entered last, and the profile typed for it, in case the session ends before it is complete. */
  private entered: { code?: string; profile?: Record<string, string> } = {};

  get elementToFocus() {
    return findFocus(this._currentView?.widget);
  }

  async show() {
    if (!App.isMobile) root.classList.add('fullscreen-login');
    await NavigationMgr.showPage(this);
  }

  getWidget(): HTMLElement {
    return this.widget ?? this._initUI();
  }

  afterShow() {
    Accessibility.attemptFocus(this.elementToFocus);
  }

  dispose() {
    root.classList.remove('fullscreen-login');
    this.disposeFields();
    this.widget?.remove();
    this.widget = this.content = null;
  }

  disposeFields() {
    for (const field of Object.values(this._currentView?.fields ?? {})) field.dispose();
  }

  /** Also called if the backend rejects a request because this data is missing. */
  _renderCompleteProfileView(link: HypermediaLink) {
    const usesCookies = FlagMgr.has(FeatureFlag.USE_SESSION_COOKIE);
    if (usesCookies && this.isRedirectForm) return;
    if (usesCookies) we._completeProfileLink = undefined;
    const parameters = getParameters(link);
    const inputs = profileInputs.flatMap(input => {
      const parameter = parameters[input.slug];
      if (!parameter || (input.slug === 'emails/primary' && parameters['emails.primary'])) return [];
      const { value } = parameter;
      return value
        ? { ...input, value: String(value), disabled: true }
        : { ...input, value: this.entered.profile?.[input.slug] };
    });
    const action = (_form: HTMLElement, _view: AccessViewName, event: Event) =>
      this._submitCompleteProfileView(link, event);
    const buttons = [{ slug: 'submit', action }, this.createExit(link.sessionID)];
    this._showView('complete-profile', { inputs, buttons });
  }

  private _initUI(): HTMLElement {
    const widget = domUtil.createEl('div', 'page signin access no-header', null, { role: 'main' });
    this.widget = widget;
    this.content = domUtil.createEl('div', 'page-content', null, null, widget);
    domUtil.on(widget, 'click', '.view .help a', event => uiUtil.openLink(undefined, event));
    domUtil.on(widget, 'click', '.view .legal a', event =>
      uiUtil.openLink({ title: '', animation: 'slide-bottom', useDefault: true, useBrandedTab: true }, event),
    );
    const link = FlagMgr.has(FeatureFlag.USE_SESSION_COOKIE) && we._completeProfileLink;
    if (link) this._renderCompleteProfileView(link as HypermediaLink);
    else if (we.authMgr.hasUser()) this._renderSuccessView();
    else this._renderAccessCodeView();
    return widget;
  }

  private _showView(...[name, options]: Parameters<typeof renderAccessView>): AccessView {
    removeMessage();
    this.disposeFields();
    const view = renderAccessView(name, options);
    this._currentView = view;
    this.content?.replaceChildren(view.widget);
    this.afterShow();
    return view;
  }

  private _renderAccessCodeView() {
    const slug = we.authMgr.getBranch(true)?.slug;
    const { form } = this._showView('access-code', {
      title: we.i18n.getMarkup('signin.access-code.title', [we.i18n.get('app.title')]),
      description: we.i18n.getMarkup(`signin.access-code.description${slug ? '.whitelabel' : ''}`),
      inputs: [
        { slug: 'companySlug', icon: 'handle', value: slug, hidden: !!slug, preventCorrections: true },
        { slug: 'secret', icon: 'code', preventCorrections: true },
      ],
      buttons: [{ slug: 'submit', action: this._submitAccessCodeView }],
    });
    const { useCookieHandlingForView: setsCookie } = uiUtil;
    if (!setsCookie({ id: 'access-code' })) return;
    form.setAttribute('action', we.api.getSessionsFormURL());
    form.setAttribute('method', 'post');
    const returnURL = { type: 'hidden', name: 'returnURL', value: `${location.origin}/access` };
    domUtil.createEl('input', null, null, returnURL, form);
    this.isRedirectForm = true;
  }

  private _submitAccessCodeView = (form: HTMLElement, _view: AccessViewName, event: Event) => {
    event.preventDefault();
    const [companySlug, secret] = ['companySlug', 'secret'].map(name => {
      const field = this._currentView?.fields[name];
      const value = field?.getValue().trim();
      // A form post that may follow sends the fields' current values.
      if (value) field?.setValue(value);
      else field?.highlight(App.isIOS);
      return value;
    });
    if (!companySlug || !secret) return;

    // Somebody else's code must not show what was typed before.
    const code = `${companySlug} ${secret}`;
    if (code !== this.entered.code) this.entered = { code };

    const post = () => HTMLFormElement.prototype.submit.call(form);
    const { locale } = we.i18n.getLanguage();
    we.api
      .signinAccessCode({ companySlug, secret, locale })
      .always(this.keepButtonBusy(event))
      .done(answer => {
        if (!this.isRedirectForm) return this._afterSignup(answer);
        we.authMgr.applyTemporarySessionInfo(answer);
        post();
      })
      .fail(error => {
        if (this.isRedirectForm && we.api.isBreakingException(error)) post();
        // The app itself asks for the new password.
        else if (we.api.isPasswordRequiredException(error)) this._afterSignup(error);
        else this._onError(naming(toCodeError(error), companySlug));
      });
  };

  private _submitCompleteProfileView(link: HypermediaLink, event: Event) {
    event.preventDefault();
    const values: Record<string, string> = {};
    for (const [name, field] of Object.entries(this._currentView?.fields ?? {})) {
      const value = this._checkFieldValue(field);
      if (value) values[name] = value;
      else if (getParameters(link)[name]?.required)
        return void this._onError({ type: 'MissingParameterException' }, [field]);
    }
    const release = this.keepButtonBusy(event);
    link
      .perform(values)
      .done(() => this.goOn(link.sessionID, release))
      .fail(error => {
        release();
        // With session cookies, a dialog offers to start again.
        if (error.type !== endedSession.type || signInOffer.isOpen) return this._onError(error);
        this.entered.profile = { ...values, secret: '' };
        forgetOpenStep(link.sessionID);
        this._renderAccessCodeView();
        this._onError(error);
      });
  }

  /** The account is complete. If its session has ended meanwhile, the access code is of no use any more. */
  private goOn(sessionID: string | undefined, release: () => void) {
    we.api
      .discover({ sessionID }, { sessionProcessing: false })
      .always(release)
      .done(answer => {
        if (answer?.user || we.api.isBreakingException(answer)) this._afterSignup(answer);
        else openSignIn(sessionID, endedSession);
      })
      .fail(error => {
        if (error.type === endedSession.type) openSignIn(sessionID, error);
        else this._onError(error);
      });
  }

  /** For people who have an account, and have entered the code by mistake. */
  private createExit(sessionID?: string) {
    const action = (_form: HTMLElement, _view: AccessViewName, event: Event) => {
      event.preventDefault();
      endStepSession(sessionID)
        .always(this.keepButtonBusy(event))
        .done(() => openSignIn(sessionID))
        .fail(error => {
          // Without a response, the cookie of the session may still be valid.
          if (Object.values<string>(ClientErrorType).includes(error.type)) this._onError(error);
          else openSignIn(sessionID);
        });
    };
    return { slug: 'back', className: 'back', action };
  }

  /** After the last step, reloads the app with a session. */
  private _afterSignup(answer: SessionInfo | ApiError) {
    we.authMgr.applyTemporarySessionInfo(answer);
    const { user } = answer;
    const isOffered = user?.config?.signupGroupsActive && user.branch?.config?.signupGroupsActive;
    if (isOffered && 'groups' in answer && answer.groups?.total) void this._renderGroupChooserView(answer);
    else we.reload();
  }

  private async _renderGroupChooserView(answer: SessionInfo) {
    const manager = await openGroupChooser(answer);
    const form = manager.getWidget(true);
    form.classList.add('view-form');
    const action = (_form: HTMLElement, _view: AccessViewName, event: Event) => {
      event.preventDefault();
      this.goOn(answer.sessionID, this.keepButtonBusy(event));
    };
    this._showView('group-chooser', {
      form,
      buttons: [{ slug: 'submit', action }, this.createExit(answer.sessionID)],
    });
    manager.init(answer, { skipDiscoverProcessing: true });
  }

  private _renderSuccessView() {
    this._showView('success', {
      form: renderSuccess(),
      title: we.i18n.getMarkup('signin.success.title', [uiUtil.name(we.authMgr.getUser())]),
      description: we.i18n.getMarkup('signin.success.description', [we.i18n.get('app.title')]),
    });
  }

  /** Returns the value, or false if it is missing. For passwords, also shows an error. */
  private _checkFieldValue(field: FloatingLabelField): string | false {
    const value = field.getValue();
    if (value || field.field?.type !== 'password') return value || false;
    return this._onError({ type: 'signin.secret-input' }, [field]);
  }

  private _onError(error: GrowlMessage, fields: FloatingLabelField[] = []): false {
    uiUtil.scrollToTop(App.isMobile ? this.content : undefined);
    // The step that the backend requires opens automatically.
    if (typeof error === 'object' && we.api.isBreakingException(error)) return false;
    // Whoever comes next could reveal the password. An access code has the same name, but it stays for another try.
    const { companySlug, secret } = this._currentView?.fields ?? {};
    if (wasCancelled(error) && !companySlug) secret?.setValue('');
    return reportError(
      error,
      fields.map(field => () => field.highlight(App.isIOS)),
    );
  }

  private keepButtonBusy({ target }: Event): () => void {
    const button = target instanceof Element ? target.closest('button') : null;
    return keepBusy(button, `${button?.innerHTML} ...`);
  }
}

export const AccessSigninPage = new AccessSignIn();
