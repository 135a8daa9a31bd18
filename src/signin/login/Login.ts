/**
 * `we.ui.login`: the sign-in page of branches without configured steps. It handles URLs that prefill its forms, lets
 * new users choose their groups, and can start a branch's only single sign-on without showing the page.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { SessionInfo } from '~/foundation/server/records';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { browserHistory } from '~/navigation/router/history';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { openGroupChooser } from '../shared/groupChooser';
import type { LoginActions, LoginView, ViewName } from './LoginView';
import { loginFlags } from './loginFlags';
import { setReadOnly } from './prefill';
import { renderButton } from './renderView';
import { SignUpSteps } from './SignUpSteps';

type URLParameters = Record<string, string | undefined>;

/** By URL action: the view to prefill, and the parameters it requires. */
const urlActions: Record<string, { view: ViewName; needs: string[] } | undefined> = {
  'verify-email': { view: 'signup_email_verify', needs: ['email'] },
  'use-invitation': { view: 'signup_code', needs: [] },
  signin: { view: 'signin', needs: ['identifier', 'password'] },
};

const FILLING_TIME = 10;

export class Login extends SignUpSteps {
  protected readonly actions: LoginActions = this;
  /** Parameters of a URL action that waits for the page. */
  _tempParams?: URLParameters;

  handleURLAction(parameters: URLParameters) {
    const { action } = parameters;
    if (!action) return;
    // The query may contain a password.
    browserHistory.replace(null, location.href.split('?')[0]);
    this._prepare();
    const signOn = this.views.sso ?? this.views.signin?.ssoViews?.[0];
    if (action === 'restart-SSO' && signOn) return signOn.restartAction?.();

    const { view, needs = [] } = urlActions[action] ?? {};
    const isUsable = view && this._hasView(view) && needs.every(name => parameters[name]);
    if (!isUsable) {
      if (!this.widget) this.dispose();
    } else if (this.widget) {
      if (App.isMobile && NavigationMgr.getPage()?.id !== this.id) NavigationMgr.hideAllOverlays(this);
      setTimeout(() => this._applyParams(parameters), FILLING_TIME);
    } else {
      this._tempParams = parameters;
      if (we.isPublic && !App.isMobile) void this.show();
      else NavigationMgr.goTo('/login');
    }
  }

  /** Prefills the view, and submits it if the URL contains all values. */
  _applyParams(parameters: URLParameters) {
    const view = urlActions[parameters.action ?? '']?.view;
    if (!view) return;
    this.showView(view);
    const isComplete = this.fillIn(this.views[view] ?? {}, parameters);
    if (isComplete) this.views[view]?.submitAction?.();
  }

  /** Whether a forced single sign-on is the only option. */
  canSubmitWithoutShow(): boolean {
    this._prepare();
    return Object.keys(this.views).join() === 'sso';
  }

  submitWithoutShow(event?: Event) {
    this.views.sso?.submitAction?.(event);
  }

  async showGroupChooser(answer: SessionInfo) {
    const { isReworked } = loginFlags;
    const { sessionID } = answer;
    if (!isReworked && !answer.app?.onboarding) LocalStore.setItem('no_discover', true);
    const manager = await openGroupChooser(answer);
    const widget = manager.getWidget(true);
    widget.prepend(...renderIntroduction(isReworked));
    widget.classList.toggle('signin-flow', isReworked);
    const button = domUtil.createEl('button', 'action-login', null, { type: 'button' }, widget);
    button.textContent = we.i18n.get('signup.groups.submit');
    button.addEventListener('click', () => {
      const { stepsLeft } = this;
      // Only a new sign-in replaces a session that another tab has stored. After a failure, a reload leads to the sign-in.
      we.authMgr.resetTemporarySessionInfo();
      we.api
        .discover({ sessionID, skipToken: true }, { sessionProcessing: false })
        .done(session => {
          if (stepsLeft !== this.stepsLeft) return;
          if (session.user) we.api.obtainSessionInfo(session);
          // A response without a user means that the session has ended.
          else this._onError({ type: 'SessionInvalidException' });
        })
        .fail(error => this._onError(error));
    });
    renderButton(this.createStepExit(sessionID), widget);

    await this.show();
    this.views.signup_groups = { form: widget };
    this.showView('signup_groups');
    if (this.dialog) manager.dialog = this.dialog;
    manager.init(answer, { skipDiscoverProcessing: true });
  }

  protected override fill(content: HTMLElement, container: HTMLElement) {
    super.fill(content, container);
    const parameters = this._tempParams;
    this._tempParams = undefined;
    if (parameters) setTimeout(() => this._applyParams(parameters), FILLING_TIME);
  }

  /** Returns whether the view is complete. */
  private fillIn({ email, handle, code, identifier, secret }: LoginView, parameters: URLParameters): boolean {
    // URL parameters without a value are parsed as "true".
    const read = (name: string) => (parameters[name] === 'true' ? '' : (parameters[name] ?? ''));
    if (identifier && secret) {
      identifier.value = read('identifier');
      secret.value = read('password');
      return true;
    }
    const company = read('company');
    if (email) {
      email.value = read('email');
      setReadOnly(email, false);
    }
    if (handle && company && !App.isWhitelabelApp) handle.value = company;
    if (code && read('code')) code.value = read('code');
    return !!read('code') && (!!email || !!company || App.isWhitelabelApp);
  }
}

function renderIntroduction(isReworked: boolean): HTMLElement[] {
  const headline = isReworked ? toPlainText(we.i18n.get('signup.groups.headline')) : '';
  const hint = toPlainText(we.i18n.get('signup.groups.hint'));
  return [
    ...(headline ? [createTextEl('h3', '', headline, { 'aria-level': 2 })] : []),
    ...(hint ? [createTextEl('p', 'hint', hint)] : []),
  ];
}
