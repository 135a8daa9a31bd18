/**
 * `we.ui.widget.SSOForm`: the button for single sign-on with a provider. The provider's pages open in the current
 * window, in a popup, in the Teams client's popup, or in a tab of the phone shell.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { logger } from '~/foundation/app/logger';
import { zura } from '~/foundation/app/zura';
import { getRuntimeAdapter, type RuntimeTab, type TabClosed } from '~/foundation/runtime/RuntimeAdapter';
import { readErrorFromURL } from '~/foundation/server/session/readErrorFromURL';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { parseURLParams } from '~/ui/util/common';
import uiUtil from '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';
import { loadSignIn } from '../loadSignIn';
import { signInSettings } from '../settings';
import { signOnInPopup, skipHostDialog } from './signOnInPopup';
import { prepareTeams, signOnInTeams } from './signOnInTeams';
import { createSignOnURL, getSignOnMode, type SignOnProvider } from './signOnURL';
import './sso.css';

interface SSOFormConfig extends SignOnProvider {
  /** Name shown on the button. */
  name?: string;
  /** Whether the provider's pages require basic authentication. */
  basicAuth?: boolean;
}

/** `onStarted` closes the confirmation, `event` is the click that accepted the terms. */
type StartFlow = (onStarted?: () => void, event?: Event) => void;
/** Asks the user to accept the terms, and then calls `start`. */
export type ConfirmTerms = (start: StartFlow, isForced: true) => unknown;

/**
 * Shown whenever the provider or the shell gives no more precise error.
 */
const authenticationFailed = { type: 'SSOAuthenticationFailedException' };

/**
 * A click runs `submit`, which asks for the terms if necessary and then calls `_onStartFlow`. That
 * chooses the window for the provider's pages. Only the phone shell's tab reports back to this
 * object, through `finishInTab` and `continueWith`; the Teams popup ends with a reload, and a
 * redirect leaves the page.
 */
export class SSOForm {
  readonly link: string;
  /** Set while the phone shell shows the provider's pages. */
  nativeTab?: RuntimeTab;
  widget?: HTMLElement;
  private readonly confirmTerms?: ConfirmTerms;

  constructor(
    readonly config: SSOFormConfig,
    confirmTerms?: ConfirmTerms,
    private readonly isLink = false,
  ) {
    // With this flag the callback stays undefined, and `submit` starts the sign-on without asking.
    if (!we.authMgr.hasFlag(FeatureFlag.NO_PRE_SSO_LEGAL_CONFIRM)) this.confirmTerms = confirmTerms;
    this.link = createSignOnURL(config);
  }

  /**
   * The element is created once and reused by later calls.
   */
  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  submit = (event?: Event) => {
    this._fixSubmitInsideForm(event);
    if (this.confirmTerms) this.confirmTerms(this._onStartFlow, true);
    else this._onStartFlow(undefined, event);
  };

  /** Restarts the sign-on in the open tab of the phone shell. */
  restart = () => {
    // `nativeTab` is set only between opening and closing of the tab. At other times this is a new
    // sign-on, including the question about the terms.
    if (App.isNative && this.nativeTab)
      this.nativeTab.open({ url: this.link }).catch(reason => this.handleFailure(reason));
    else this.submit();
  };

  _initUI(): HTMLElement {
    // Prepared when the button is rendered, before any click. A failure is ignored here, because a
    // click still tries the sign-on and reports its own error.
    if (getSignOnMode() === 'teams') prepareTeams().catch(() => undefined);
    const widget = domUtil.createEl('div', 'sso');
    const button = this.isLink
      ? domUtil.createEl('a', 'button clickable', null, { role: 'button', tabindex: 0 }, widget)
      : domUtil.createEl('button', 'light neutral', null, { type: 'button' }, widget);
    button.textContent = this.getTitle();
    button.addEventListener('click', this.submit);
    return widget;
  }

  /** Prevents the surrounding form from being submitted, too. */
  _fixSubmitInsideForm(event?: Event) {
    if (!event || !this.widget?.closest('form')) return;
    event.preventDefault();
    // Also keeps listeners that were added later to the same element from seeing the click.
    event.stopImmediatePropagation();
  }

  /**
   * Called directly by `submit`, or by the confirmation after the terms were accepted. Only the
   * latter passes `onStarted`.
   */
  readonly _onStartFlow: StartFlow = (onStarted, event) => {
    this._fixSubmitInsideForm(event);
    // The click may hit an element inside the button. After a confirmation, this is the accepting
    // button, not the one of this widget.
    const button = (event?.target as Element | null)?.closest<HTMLElement>('button, .button');
    // A disabled button must not start a second sign-on.
    if (button?.hasAttribute('disabled')) return;
    const text = onStarted ? '' : we.i18n.getMarkup('sso.button.loading', [this.getName()]);
    uiUtil.setBtnLoading(button, true, text, true);
    if (we._classes) LocalStore.setItem('classes', JSON.stringify(we._classes));

    // The popup is tried only if no other mode applies. If `signOnInPopup` returns false, the last
    // branch redirects this window instead.
    const mode = getSignOnMode();
    if (mode === 'native') void this.startInTab(button, onStarted);
    else if (mode === 'teams') void this._startSSOFlowInTeamsPopup(button);
    else if (mode === 'redirect' || !signOnInPopup(this.link)) {
      skipHostDialog();
      // Back on the provider's page restores this one as it was left.
      window.addEventListener('pageshow', () => void uiUtil.setBtnLoading(button, false), { once: true });
      // If the browser has blocked the popup, the provider returns to this window.
      location.assign(createSignOnURL(this.config, 'redirect'));
    }
  };

  async _startSSOFlowInTeamsPopup(button?: HTMLElement | null) {
    try {
      // The session and the marker must be stored before the reload, which discards everything in
      // memory.
      we.authMgr.applyTemporarySessionInfo(await signOnInTeams(this.link));
      LocalStore.setItem('ADD_TEAMS_URL_PARAMETER_AFTER_LOGOUT', true);
      we.reload();
    } catch (reason) {
      this.handleFailure(reason, button);
    }
  }

  private async startInTab(button?: HTMLElement | null, onStarted?: () => void) {
    try {
      // The asterisk lets the landing page match with whatever query the sign-on appends to it.
      const opening = getRuntimeAdapter().openTab({
        url: this.link,
        title: this.getTitle(),
        pattern: `${signInSettings.signOnLandingPage}*`,
        basicAuthDisabled: !this.config.basicAuth,
      });
      // Called before waiting for the tab, so that the confirmation closes while the tab is still
      // opening.
      onStarted?.();
      const tab = await opening;
      this.nativeTab = tab;
      // After a confirmation, the button has gone with it and there is nothing to enable.
      tab.addListener('closed', event => void this.finishInTab(event, onStarted ? null : button));
    } catch (reason) {
      this.handleFailure(reason, button);
    }
  }

  private async finishInTab({ url = '', userCancelled }: TabClosed, button?: HTMLElement | null) {
    // Cleared first, so that `restart` no longer uses a tab that is closed.
    this.nativeTab = undefined;
    // The additional 1 skips the question mark: a landing page followed by '?sessionID=abc' leaves
    // 'sessionID=abc'. A cancelled sign-on leaves an empty query, thus no session, and ends in the
    // error branch.
    const query = userCancelled ? '' : url.slice(signInSettings.signOnLandingPage.length + 1);
    const { sessionID, error = '' } = parseURLParams(query);
    uiUtil.setBtnLoading(button, false);
    if (sessionID) this.continueWith(sessionID);
    else new Growl((await readErrorFromURL(error)) ?? authenticationFailed);
  }

  /**
   * With session cookies, the ID and a marker are stored and the app starts again. Otherwise the
   * sign-in page continues if the branch has configured steps, and the general signup step does if
   * not.
   */
  private continueWith(sessionID: string) {
    const { authMgr } = we;
    if (authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE)) {
      authMgr.patchSessionID(sessionID);
      LocalStore.setItem('session_cookie_sso_finished', true);
      we.reload();
    } else if (authMgr.hasOnboardingConfig())
      loadSignIn()
        .then(page => page.afterSSO?.(sessionID))
        .catch(uiUtil.defaultOnError);
    else
      we.afterSignupStep(undefined, sessionID, undefined, error => new Growl(error ?? authenticationFailed));
  }

  /** Enables the button again. */
  private handleFailure(reason: unknown, button?: HTMLElement | null) {
    // The actual reason goes only to the log; the user sees the general message.
    logger.warn('Single sign-on could not start.', reason);
    uiUtil.setBtnLoading(button, false);
    uiUtil.defaultOnError(authenticationFailed);
  }

  /**
   * An empty name counts as missing, too.
   */
  private getName = () => this.config.name || 'SSO';
  private getTitle = () => we.i18n.get('sso.button.title', [this.getName()]);
}

declare global {
  interface WeUiWidget {
    SSOForm?: typeof SSOForm;
  }
}
zura.deploy('we.ui.widget.SSOForm', () => SSOForm);
