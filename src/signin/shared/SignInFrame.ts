/**
 * Base class of the sign-in pages. It shows them as a page, as a dialog above the public area on desktops, or as an
 * overlay above it on phones.
 */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { GrowlMessage } from '~/foundation/app/growlStore';
import { ClientErrorType } from '~/foundation/server/api/ApiError';
import { isSignedInAppRunning } from '~/foundation/server/appPhase';
import { endStepSession, forgetOpenStep } from '~/foundation/server/openStep';
import { signInAtNextStart } from '~/foundation/server/session/signInAtNextStart';
import { signInOffer } from '~/foundation/server/signInOffer';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import type { CloseOptions, NavigationData, Page } from '~/navigation/page';
import { closeOverlay } from '~/navigation/pages/pageButtons';
import { getComponentHeader } from '~/navigation/shell/header/componentHeader';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import uiUtil from '~/ui/util/ui';
import { Button } from '~/ui/widgets/controls/Button';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { getLegalLinks, openLegalLink, renderLegalLink } from '../legal/legalLinks';
import { keepBusy, removeMessage, reportError, wasCancelled } from './formFeedback';
import './signIn.css';

export interface SignInOptions extends NavigationData {
  /** Desktops only. */
  asDialog?: boolean;
  /** True for a page, false for an overlay; chosen automatically by default. */
  asPage?: boolean;
  /** The user cannot close it. */
  preventHide?: boolean;
}

const root = document.documentElement;

/** Discards an incomplete sign-in after the visitor has closed it, so that nobody else can resume it. */
function abandonSignIn() {
  if (!we.authMgr.getSessionInfo()?.pending) return;
  endStepSession();
  forgetOpenStep();
}

const endedSession = { type: 'SessionInvalidException' };
const hasEnded = (error: GrowlMessage) => typeof error === 'object' && error.type === endedSession.type;

export abstract class SignInFrame implements Page {
  abstract readonly id: string;
  abstract readonly title: string;
  widget: HTMLElement | null = null;
  content: HTMLElement | null = null;
  /** Contains everything between the logo and the end of the page. */
  container: HTMLElement | null = null;
  header: HTMLElement | null = null;
  dialog: Dialog | null = null;
  renderAsDialog = false;
  renderAsPage = false;
  options: SignInOptions = {};
  private headerRef?: Header;
  /** Changes when a step is left. Responses that it still waited for then lead nowhere. */
  protected stepsLeft = 0;
  private isLeavingStep = false;

  /** Renders the page's own content. */
  protected abstract fill(content: HTMLElement, container: HTMLElement): void;

  /** Renders the sign-in in place of a step. Of what was typed, only the name may remain. */
  protected abstract renderSignIn(): void;

  /** Whether a step is shown that follows the sign-in: a new password, the profile or the choice of groups. */
  protected abstract isStepOpen(): boolean;

  get headerTitle() {
    return this.title;
  }

  async show(options: SignInOptions = {}): Promise<void> {
    if (this.widget) return;
    const { asDialog, asPage } = options;
    this.options = options;
    this.renderAsDialog = !App.isMobile && (!!asDialog || !!we.isPublic);
    this.renderAsPage = typeof asPage === 'boolean' ? asPage : !this.renderAsDialog && !we.isPublic;
    signInOffer.closeStep = this.closeStep;
    if (this.renderAsDialog) return this.showDialog();

    if (!App.isMobile) root.classList.add('fullscreen-login');
    // The start can show this page before the router is loaded.
    const navigation =
      globalThis.NavigationMgr ?? (await import('~/navigation/router/NavigationMgr')).navigationMgr;
    if (!this.renderAsPage) {
      navigation.showOverlay(this);
      // Refused while another page moves. Otherwise it could never be opened again.
      if (!root.contains(this.widget)) this.dispose();
      return;
    }
    const isDark = App.getWhitelabelOption('darkLoginScreen');
    if (App.isNative) uiUtil.setStatusBarStyle(isDark ? 'light_content' : 'default', true);
    // Left over if the session has ended while the app was open.
    trovane.ui?.nav?.toolbar?.hide();
    await navigation.showPage(this);
  }

  getWidget(): HTMLElement {
    if (!this.widget) this._initUI();
    return this.widget as unknown as HTMLElement;
  }

  _onClose(event?: Event, options?: CloseOptions) {
    if (!this.renderAsDialog && !this.renderAsPage) closeOverlay(this, event, options);
  }

  dispose() {
    removeMessage();
    if (we.isPublic && this.widget && !this.renderAsPage) abandonSignIn();
    // Android's back button has closed a required step. The next request asks for it again, with its form.
    if (this.options.preventHide) LocalStore.setItem('enforce-complete-profile', null);
    if (this.widget && !this.renderAsDialog) root.classList.remove('fullscreen-login');
    this.widget?.remove();
    this.headerRef?.dispose();
    this.headerRef = undefined;
    this.widget = this.content = this.container = this.header = this.dialog = null;
    this.renderAsDialog = this.renderAsPage = false;
    this.options = {};
  }

  /** The user has signed in again in another window. The new session asks again for what is still missing. */
  private closeStep = () => {
    if (!this.standsInApp()) return;
    if (this.renderAsPage) we.reload();
    else if (this.dialog) this.dialog.hide();
    else this._onClose();
  };

  /** Whether the running app requires the step. */
  private standsInApp() {
    return this.options.preventHide || (this.renderAsPage && isSignedInAppRunning());
  }

  /** The way back from a step: ends its session, so that the step cannot be skipped, and shows the sign-in. */
  protected leaveStep(event: Event, sessionID?: string) {
    event.preventDefault();
    if (this.isLeavingStep) return;
    this.isLeavingStep = true;
    const link = event.currentTarget as HTMLElement;
    const release = keepBusy(link, link.innerHTML);
    const { widget } = this;
    // The visitor may have closed the sign-in meanwhile.
    const startAgain = () => this.widget === widget && this.startAgain(sessionID);
    endStepSession(sessionID)
      .always(() => {
        this.isLeavingStep = false;
        release();
      })
      .done(startAgain)
      .fail(error => {
        // Without a response, the cookie of the session may still be valid.
        if (Object.values<string>(ClientErrorType).includes(error.type)) reportError(error);
        else startAgain();
      });
  }

  /**
   * Shows the sign-in if the error says that the session of the open step has ended, or that the terms were not
   * accepted. Returns whether it did.
   */
  protected leavesEndedStep(error: GrowlMessage): boolean {
    if (wasCancelled(error) && this.widget && !this.standsInApp()) {
      this.renderSignIn();
      return true;
    }
    // Above the running app, a dialog offers to sign in.
    if (!hasEnded(error) || !this.isStepOpen() || signInOffer.isOpen) return false;
    this.startAgain(undefined, endedSession);
    return true;
  }

  /** The step's session has ended. */
  protected startAgain(sessionID?: string, reason?: GrowlMessage) {
    this.stepsLeft += 1;
    forgetOpenStep(sessionID);
    // Left by the form that sets the cookie. Another start would take it for a return from single sign-on.
    const address = new URL(location.href);
    address.searchParams.delete('sso');
    history.replaceState(history.state, '', address);
    // The page was set up for the user whose step it was.
    if (this.standsInApp()) {
      if (reason) LocalStore.setItem('showErrorAfterLogout', reason);
      signInAtNextStart();
      we.reload();
      return;
    }
    this.renderSignIn();
    if (reason) reportError(reason);
  }

  _initUI() {
    const widget = domUtil.createEl('div');
    this.widget = widget;
    if (this.renderAsDialog) this.content = widget;
    else {
      widget.className = `page ${this.id} ${this.renderAsPage ? 'no-header' : 'slide-bottom'}`;
      if (App.getWhitelabelOption('darkLoginScreen')) widget.classList.add('dark');
      if (!this.renderAsPage) this.renderHeader(widget);
      this.content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
    }
    this.renderLogo(this.content);
    this.container = domUtil.createEl('div', `${this.id}-container`, null, null, this.content);
    this.fill(this.content, this.container);
  }

  /** Renders links to the branch's terms after loading them. */
  protected async renderLegalLinks(parent: HTMLElement, classes: string, asDialog = !App.isMobile) {
    const links = await getLegalLinks();
    for (const link of links)
      renderLegalLink(link, `${classes} ${link.classes ?? ''}`.trim(), parent, asDialog);
    if (!asDialog) domUtil.on(parent, 'click', 'a', openLegalLink);
  }

  private showDialog() {
    this.dialog ??= new Dialog({
      type: 'alert',
      content: this.getWidget(),
      cssClass: this.id,
      ariaLabel: this.title,
      okButton: false,
      nativeUI: false,
      preventHide: this.options.preventHide,
      onHide: () => this.dispose(),
    });
  }

  private renderHeader(widget: HTMLElement) {
    this.headerRef = new Header({
      title: { text: this.title },
      buttons: this.options.preventHide ? [null] : this.getCloseButtons(),
      asOverlay: true,
    });
    this.header = this.headerRef.getWidget();
    widget.append(this.header);
  }

  private getCloseButtons(): (HeaderButtonSpec | null)[] {
    const text = we.i18n.get('close');
    const type = App.isAndroid ? undefined : 'custom';
    if (!getComponentHeader()) return [{ text, type, action: event => this._onClose(event) }];
    // The first entry is reserved for the "Back" button.
    const onClick = ({ nativeEvent }: { nativeEvent: Event }) => this._onClose(nativeEvent);
    const className = 'header-button-close';
    return [null, { component: createElement(Button, { className, text, flavorLight: true, onClick }) }];
  }

  /** Renders the branch's picture or the app's name. */
  private renderLogo(content: HTMLElement) {
    const logo = domUtil.createEl(this.renderAsPage ? 'h1' : 'div', 'logo', null, null, content);
    const name = we.i18n.get('app.title');
    const { logoURL } = uiUtil.getThemeInfo();
    if (logoURL) domUtil.createEl('img', null, null, { src: logoURL, alt: name }, logo);
    else logo.textContent = name;
  }
}
