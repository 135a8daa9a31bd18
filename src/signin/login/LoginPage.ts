/** Shows one view of the login at a time, with tabs for "sign up" and "sign in" above. */
import { domUtil } from '~/foundation/app/domUtil';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import { isAppReloading } from '~/foundation/state/storage/isAppReloading';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { needsTermsConfirmation, type TermsConfirmation } from '../legal/legalConfirmation';
import { findFocus } from '../shared/findFocus';
import { removeMessage } from '../shared/formFeedback';
import { SignInFrame, type SignInOptions } from '../shared/SignInFrame';
import { getAllowedViews } from './allowedViews';
import { awaitCompanySignIn } from './awaitCompanySignIn';
import { createCompleteProfileView } from './completeProfileView';
import type { ButtonDescriptor, LoginActions, LoginView, LoginViews, ViewName } from './LoginView';
import { loginFlags } from './loginFlags';
import { prefill } from './prefill';
import { renderView } from './renderView';
import { viewCatalogue } from './viewCatalogue';
import './login.css';

interface LoginOptions extends SignInOptions {
  /** The only view that is offered. */
  forcedView?: ViewName;
}

/** The steps that follow the sign-in. */
const steps: ViewName[] = ['change_password', 'complete_profile', 'signup_groups'];

/** Returns the view for people who have an account. */
function getSignInView(): ViewName {
  // Takes the first name in the order of `signInViews` that is allowed: with `signup` and `login`
  // allowed, the result is `login`. If none of them is, the first allowed view has to do. The
  // page's `forcedView` plays no part here, so `showView` may still replace the result.
  const allowed = getAllowedViews();
  const signInViews: ViewName[] = ['sso', 'signin', 'simple_code', 'login'];
  return signInViews.find(name => allowed.includes(name)) ?? allowed[0];
}

/**
 * Keeps descriptions of the views in `views` and puts the form of one of them into the container.
 * `_prepare` builds the descriptions, `_getView` renders a form when it is first shown, and
 * `showView` swaps the forms. Subclasses supply `actions`, the callbacks that the views are
 * created with.
 */
export abstract class LoginPage extends SignInFrame {
  readonly id = 'login';
  /**
   * The order matters: the first entry is shown when a requested view does not exist.
   */
  allowedViews: ViewName[] = [];
  /**
   * Can also hold views that are not in `allowedViews`, such as a required password change. A view
   * counts as available once it has an entry here.
   */
  views: LoginViews = {};
  curView?: ViewName;
  /** Restored when the user returns from the login to the sign-up. */
  lastSignupView?: ViewName;
  forcedView?: ViewName;
  chooser: HTMLElement | null = null;
  /** Null until it is needed. */
  termsConfirmation: null | false | TermsConfirmation = null;
  protected abstract readonly actions: LoginActions;

  get title() {
    return we.i18n.get('login.title');
  }

  get loginContainer() {
    return this.container;
  }

  get curViewObj(): LoginView | undefined {
    return this.curView && this.views[this.curView];
  }

  get elementToFocus() {
    return findFocus(this.curViewObj?.form);
  }

  override async show(options: LoginOptions = {}) {
    // While the widget exists, a different `forcedView` is ignored. Otherwise views built for
    // another value are dropped, because `_prepare` builds them only if the map is empty.
    if (!this.widget && options.forcedView !== this.forcedView) {
      this.forcedView = options.forcedView;
      this.views = {};
    }
    await super.show(options);
  }

  afterShow() {
    // After a reload for a new password, somebody may still be typing what they were writing.
    if (!isAppReloading() || this.curView !== 'change_password') this.focusView();
    awaitCompanySignIn(this);
  }

  override dispose() {
    super.dispose();
    we.authMgr.resetTemporarySessionInfo();
    we._completeProfileLink = undefined;
    this.allowedViews = [];
    this.views = {};
    // If `curView` kept its value, `showView` would take that view for the one on display and
    // insert nothing the next time.
    this.curView = this.forcedView = undefined;
    this.chooser = this.termsConfirmation = null;
  }

  /** Also called when the views are needed without showing the page. */
  _prepare() {
    // Here `false` is a valid answer and is kept. Only null, as set by `dispose`, leads to a new
    // check.
    this.termsConfirmation ??= needsTermsConfirmation();
    if (!Object.keys(this.views).length) this._initViews();
  }

  _initViews() {
    this.allowedViews = getAllowedViews(this.forcedView);
    // A stored demand for a new password adds that view even if it is not among the allowed ones.
    const isNeeded = (name: ViewName) =>
      this.allows(name) || (name === 'change_password' && !!LocalStore.getItem('enforce-change-password'));
    for (const name of Object.keys(viewCatalogue) as ViewName[]) if (isNeeded(name)) this.addView(name);
    const link = we._completeProfileLink as HypermediaLink | undefined;
    if (link) this.initCompleteProfileView(link);
  }

  /** Adds the form for profile data that the backend requires. */
  initCompleteProfileView(link: HypermediaLink) {
    if (this._hasView('complete_profile')) return;
    // Has to be read before the next line overwrites it, since the view is created with this
    // value.
    const isEnforced = !!LocalStore.getItem('enforce-complete-profile');
    LocalStore.setItem('enforce-complete-profile', null);
    we._completeProfileLink = link;
    this.views.complete_profile = createCompleteProfileView(this.actions, link, isEnforced);
  }

  allows(name: ViewName) {
    return this.allowedViews.includes(name);
  }

  _hasView(name: ViewName) {
    return !!this.views[name];
  }

  /**
   * Does nothing if the resulting view is already shown, has no description, or there is no
   * container. The default action of the event is prevented even then.
   */
  showView(name: ViewName, event?: Event) {
    event?.preventDefault();
    // A name without a view falls back to the first allowed one. This is how the chooser's
    // `signup` entry works when there is no view of exactly that name.
    const shown = this._hasView(name) ? name : this.allowedViews[0];
    const container = this.loginContainer;
    if (shown === this.curView || !this.views[shown] || !container) return;

    removeMessage();
    // Must be read while `curView` still names the old view. The new form is rendered before
    // `prefill` runs, because inputs exist only after rendering. The old form is merely detached
    // and stays in its view, so it reappears with what was typed.
    const former = this.curViewObj;
    const form = this._getView(shown);
    prefill(shown, this.views, former);
    if (this.allows('signup_email') || this.allows('signup_code')) this._updateChooser(shown);
    former?.form?.remove();
    // The last element is the block of legal links that `fill` adds beforehand, so the form lands
    // between the chooser and those links.
    container.insertBefore(form, container.lastElementChild);
    this.curView = shown;
    if (shown.includes('signup')) this.lastSignupView = shown;
    this.dialog?.recalcPos();
    // For the first view there is no former one, and `afterShow` or `renderSignIn` sets the focus
    // instead.
    if (former) this.focusView();
  }

  createStepExit(sessionID?: string): ButtonDescriptor {
    return {
      asLink: true,
      text: we.i18n.get('signin.reset.back'),
      cssClass: 'signin-link',
      action: event => event && this.leaveStep(event, sessionID),
    };
  }

  protected isStepOpen() {
    return !!this.curView && steps.includes(this.curView);
  }

  protected override startAgain(sessionID?: string, reason?: GrowlMessage) {
    // Replaces the saved view, so that `_getInitialView` does not lead back into the step that the
    // user has left.
    LocalStore.setItem('login_view', getSignInView());
    super.startAgain(sessionID, reason);
  }

  /**
   * Builds all views anew but saves the typed name or address first. With `curView` cleared,
   * `showView` knows no former view, so the old form is removed here and the focus is set at the
   * end.
   */
  protected renderSignIn() {
    const { signin, login } = this.views;
    // An empty identifier falls through to the e-mail address of the `login` view. While a profile
    // is being completed, nothing is carried over.
    const typed = loginFlags.completesProfile ? '' : signin?.identifier?.value || login?.email?.value;
    this.curViewObj?.form?.remove();
    this.views = {};
    this.curView = this.lastSignupView = undefined;
    this._prepare();
    this.showView(getSignInView());
    const field = this.curViewObj?.identifier ?? this.curViewObj?.email;
    if (field && typed) field.value = typed;
    this.focusView();
  }

  protected addView(name: ViewName) {
    // An existing view is kept together with its rendered form and inputs.
    this.views[name] ??= viewCatalogue[name]?.(this.actions);
  }

  protected override fill(_content: HTMLElement, container: HTMLElement) {
    this._prepare();
    this._addLegalLinks(container);
    this.showView(this._getInitialView());
  }

  _addLegalLinks(container: HTMLElement) {
    const legal = domUtil.createEl('div', 'legal', null, null, container);
    void this.renderLegalLinks(legal, 'clickable', false);
  }

  _getView(name: ViewName): HTMLElement {
    const view = this.views[name] ?? {};
    view.form ??= renderView(name, view, this.views);
    return view.form;
  }

  /**
   * A profile that is saved as the current step or has a pending link comes first, then `sso`,
   * then the saved view. With `signup_code` saved and `sso` available, `sso` is shown.
   */
  _getInitialView(): ViewName {
    const saved = this._getSavedView();
    if (this._hasView('complete_profile') && (saved === 'complete_profile' || we._completeProfileLink))
      return 'complete_profile';
    return this._hasView('sso') ? 'sso' : (saved ?? this.allowedViews[0]);
  }

  /** Returns the view at which the user stopped last time. */
  _getSavedView(): ViewName | undefined {
    const name = LocalStore.getItem<ViewName>('login_view');
    return name && this._hasView(name) ? name : undefined;
  }

  _initChooser(): HTMLElement {
    const chooser = domUtil.createEl('ul', 'chooser');
    for (const name of ['signup', 'login']) {
      const entry = domUtil.createEl('li', `${name} clickable`, null, { 'data-view': name }, chooser);
      const button = domUtil.createEl('button', null, null, { type: 'button' }, entry);
      button.textContent = we.i18n.get(`login.${name}`);
    }
    domUtil.on(chooser, 'click', 'li', this._onClickChooser);
    this.loginContainer?.prepend(chooser);
    return chooser;
  }

  _updateChooser(shown: ViewName) {
    this.chooser ??= this._initChooser();
    for (const entry of this.chooser.querySelectorAll('li')) {
      // Compares the part before the first underscore: `signup_email_verify` selects `signup`,
      // `login_reset` selects `login`, and `signin` selects neither.
      const isSelected = entry.dataset.view === shown.split('_')[0];
      entry.classList.toggle('selected', isSelected);
      entry.firstElementChild?.setAttribute('aria-pressed', String(isSelected));
    }
  }

  /** Clicking the selected entry returns to its first view, for example to correct an e-mail address. */
  _onClickChooser = (event: Event, entry: Element) => {
    const name = entry.getAttribute('data-view') as ViewName;
    // Someone who goes from `signup_email_verify` to the login and back lands on
    // `signup_email_verify` again, not at the start of the sign-up.
    const comesBack = name === 'signup' && !entry.classList.contains('selected');
    this.showView((comesBack && this.lastSignupView) || name, event);
  };

  protected focusView() {
    Accessibility.attemptFocus(this.elementToFocus);
  }
}
