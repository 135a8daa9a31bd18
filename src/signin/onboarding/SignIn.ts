/**
 * The sign-in page of branches that have configured their own steps. The backend provides the views and their forms.
 * The page renders them, handles URLs that prefill them, and can start a branch's only single sign-on without being
 * shown.
 */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setMarkup } from '~/foundation/app/markup';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { isAppReloading } from '~/foundation/state/storage/isAppReloading';
import { browserHistory } from '~/navigation/router/history';
import uiUtil from '~/ui/util/ui';
import { getStepFields } from './fields';
import { SignInSteps } from './SignInSteps';
import { getConfiguredViews, type SignInView } from './SignInView';
import { RETRY_DELAY } from './SignInViews';
import { type URLParameters, urlActions } from './urlActions';
import './views.css';

/**
 * Milliseconds that the page gets to open before the values of a URL are put in.
 */
const OPENING_TIME = 500;
const FILLING_TIME = 10;

export class SignIn extends SignInSteps {
  readonly id = 'signin';

  get title() {
    return we.i18n.get('new-signin.title');
  }

  afterShow() {
    // Whoever was writing when the app reloaded for this step may go on typing, and would set that as the password.
    const isUnasked = isAppReloading() && !!this.viewsByID.PasswordRequiredException;
    if (!we.touch && !isUnasked) this.focusView();
  }

  /**
   * The order matters: the query is removed from the address before a view is looked up or
   * submitted, and the values are stored before the page opens, since its fields may not exist
   * yet.
   */
  handleURLAction(parameters: URLParameters) {
    const { action } = parameters;
    if (!action) return;
    // The query may contain a password.
    browserHistory.replace(null, location.href.split('?')[0]);
    const view = this.findView(action);
    if (!view) {
      // An action without a matching view ends a page that has not been drawn, but leaves a drawn
      // one alone.
      if (!this.widget) this.dispose();
      return;
    }
    if (action === 'restart-SSO') return this.submitWithoutShow(undefined, view, true);

    this._storeURLParams(action, view, parameters);
    if (!this.widget) this.open();
    else if (App.isMobile && NavigationMgr.getPage()?.id !== this.id) NavigationMgr.hideAllOverlays(this);
    setTimeout(() => this._applyParamsAndSubmit(view), OPENING_TIME);
  }

  /** Whether a single sign-on is the branch's only option. */
  canSubmitWithoutShow(): boolean {
    // Also runs in submitWithoutShow and fill, so it has to bear being repeated.
    this._initTermsConfirmation();
    return !!this.getDirectView();
  }

  submitWithoutShow(event?: Event, view = this.getDirectView(), restart = false) {
    const link = view?.links.start;
    if (!view || !link) return;
    this._initTermsConfirmation();
    // Stores the links under the view's id, by which `_applyParamsAndSubmit` looks up a link too.
    linksStore.addLinksFromEntity(view, 'id');
    // A restart reuses the form that the view already has, and asks for one just if there is none.
    if (restart) (this.ssoForms[view.id] ?? this._getSSOForm(view, link)).restart();
    else this._getSSOForm(view, link).submit(event);
  }

  _storeURLParams(action: string, { id }: SignInView, parameters: URLParameters) {
    // An action may bring no values, and the stored ones then stay as they are. Otherwise new
    // values win over stored ones of the same name.
    const values = urlActions[action]?.getValues?.(parameters);
    if (values) this.params[id] = { ...this.params[id], ...values };
  }

  /** Submits the view if no value is missing. Otherwise the user completes it. */
  _applyParamsAndSubmit(view: SignInView) {
    // Not drawn yet: tries again after RETRY_DELAY until the widget exists.
    if (!this.widget) {
      this.showAlone(view);
      setTimeout(() => this._applyParamsAndSubmit(view), RETRY_DELAY);
      return;
    }
    const fields = Object.entries(this.fieldsByViewID[view.id] ?? {});
    const values = this.params[view.id] ?? {};
    // There are three ways to fill: a view that is not embedded or has no drawn fields is shown
    // alone, one with steps is drawn again, and otherwise the values go into the existing fields.
    // A missing value does not erase what is there.
    if (view.display !== 'embedded' || !fields.length) this.showAlone(view);
    // The field of the second step does not exist yet.
    else if (getStepFields(view)) this._refreshViews();
    else for (const [name, field] of fields) if (values[name]) field.setValue(values[name]);

    // Read again, because the branches above may have drawn new fields and `fields` would be out
    // of date. `every` is true for an empty list, so a view without fields counts as complete.
    const drawn = Object.values(this.fieldsByViewID[view.id] ?? {});
    const isComplete = drawn.every(field => !field.required || field.getValue());
    if (!isComplete || we.authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE)) return;
    setTimeout(() => this._onSubmitView(view.id, linksStore.getLink(view.id, 'submit')), FILLING_TIME);
  }

  protected override fill(content: HTMLElement, container: HTMLElement) {
    this.viewContainer = domUtil.createEl('div', 'signin-view-container', null, null, container);
    this._initTermsConfirmation();
    this._restoreSigninCredentials();
    // The first source that has views wins, and later ones are not asked. `firstViews` is cleared
    // because it applies to one drawing.
    const views = this.firstViews ?? this.restoreCodeStep() ?? getConfiguredViews();
    this.firstViews = undefined;
    // A forced profile step goes first, and the password is checked if that did not open. If
    // either opens, `views` is not drawn.
    const isStepOpen = this._handleForcedCompleteProfile() || this.handleForcedPassword();
    if (!isStepOpen) this._renderViews({ views });

    const help = domUtil.createEl('div', 'help-link-container', null, null, content);
    setMarkup(help, uiUtil.sanitize(we.i18n.get('new-signin.need-help')));
    domUtil.on(help, 'click', 'a', event => uiUtil.openLink(undefined, event));
    const legal = domUtil.createEl('div', 'legal-link-container', null, null, content);
    void this.renderLegalLinks(legal, 'clickable legal-link');
  }

  private findView(action: string): SignInView | undefined {
    const id = urlActions[action]?.view;
    const view = id && (we.authMgr.getOnboardingView(id) as SignInView | undefined);
    if (!view) return undefined;
    return action === 'recovery' ? this._getRecoveryView(view) : view;
  }

  private open() {
    if (we.isPublic && !App.isMobile) void this.show();
    else NavigationMgr.goTo('/login');
  }

  private getDirectView(): SignInView | undefined {
    const [view, ...others] = getConfiguredViews();
    // Direct means exactly one configured view: a single sign-on, embedded and with a `start`
    // link. A second view of whatever type leaves a choice, so the result is undefined.
    const isDirect = view?.type === 'sso' && view.display === 'embedded' && !!view.links.start;
    return isDirect && !others.length ? view : undefined;
  }
}
