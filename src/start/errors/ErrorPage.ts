/** The page shown instead of the app when there is no connection or the server does not respond. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { retryLoads, retryWhileShown } from '~/foundation/runtime/retryLoads';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import uiUtil from '~/ui/util/ui';
import './errorPage.css';

/**
 * Options for links that open in a sheet above the page. Each click gets a fresh object.
 */
const inSheet = () => ({
  title: '',
  animation: 'slide-bottom',
  useDefault: !App.isNative,
  iosNavbar: false,
});

/** Returns the function that starts the app again, at the page that it was opened for. */
function prepareRestart() {
  // Read while the page is being built and kept for the returned function, so a later change of
  // the navigation data does not alter where the restart leads.
  const { search = '', hash = '' } = NavigationMgr._currentData ?? {};
  // In a phone's browser, the address no longer contains it.
  const path = App.isMobile && !App.isNative && NavigationMgr.getCurrentURL();
  return () => {
    // Puts the address back before the reload, because the reload loads whatever the address bar
    // holds. For example, path "feed" with search "?a=1" gives "/feed?a=1". If path is empty or
    // false, the address stays as it is.
    if (path) history.replaceState(history.state, '', `/${path}${search}${hash}`);
    we.reload();
    // Otherwise the phone shell would ignore the push message that has opened the app.
    if (App.isNative) LocalStore.setItem('time_of_last_reload', null);
  };
}

/**
 * The page object that the router shows. The widget is built once and kept until dispose, and its
 * texts depend on the errorType at that moment, so another type shows only in a newly built
 * widget.
 */
export const ErrorPage = {
  id: 'error',
  widget: undefined as HTMLElement | undefined,
  errorType: undefined as string | undefined,

  /** Also works when the start fails before the navigation is loaded. */
  async show(error?: { type?: string }) {
    // Set before the page is shown, because initUI chooses the texts by it.
    this.errorType = error?.type;
    // Read through globalThis, since the bare name would throw while the variable is not defined.
    const navigation =
      globalThis.NavigationMgr ?? (await import('~/navigation/router/NavigationMgr')).navigationMgr;
    await navigation.showPage(this);
  },

  getWidget(): HTMLElement {
    this.widget ??= this.initUI();
    return this.widget;
  },

  initUI(): HTMLElement {
    // The kind becomes part of the translation keys, so an unknown or absent type must fall back
    // to one that has texts: "SessionInvalidException" is shown as a server that is down.
    const kind = this.errorType === 'req-abort-bad-connection' ? this.errorType : 'req-abort-server-down';
    const page = domUtil.createEl('div', 'page error');
    const content = domUtil.createEl('div', 'page-content scrolling', null, null, page);
    const scroller = domUtil.createEl('div', 'scroller', null, null, content);

    createTextEl('span', 'we-icon error-icon', IconChar.connectionLost, { 'aria-hidden': 'true' }, scroller);
    domUtil.createEl('h1', null, we.i18n.get(`error.page.headline.${kind}`), null, scroller);
    domUtil.createEl('p', null, we.i18n.get(`error.${kind}`), null, scroller);
    this.renderContact(scroller, kind);
    const button = domUtil.createEl(
      'button',
      'light neutral',
      we.i18n.get('error.page.button'),
      { type: 'button' },
      scroller,
    );
    const restart = prepareRestart();
    button.addEventListener('click', restart);
    retryWhileShown(page, restart);
    // The subscription is not ended when the page goes away, so the callback checks that the page
    // is still in the document. Waiting loads are retried once the health check succeeds.
    AppVisibility.subscribeToResume(() => {
      if (page.isConnected) we.api.checkHealth().done(() => retryLoads(true));
    });
    // Not awaited: the page appears at once and the links follow when they have loaded.
    void this.renderLegalLinks(scroller);
    return page;
  },

  // With mail support, the text is followed by a mail link. Without it, the text itself contains a
  // link to the support page. If both are disabled, the paragraph is left out.
  renderContact(parent: HTMLElement, kind: string) {
    const hasMail = !App.getWhitelabelOption('disableSupportEmail');
    if (!hasMail && App.getWhitelabelOption('disableSupportPage')) return;
    const text = hasMail
      ? we.i18n.get('error.page.contact')
      : we.i18n.getMarkup('error.page.contact.no-email', [we.i18n.get('support.link')]);
    const paragraph = domUtil.createEl('p', 'small', text, null, parent);
    domUtil.on(paragraph, 'click', 'a', event => uiUtil.openLink(inSheet(), event));
    if (hasMail) this.renderMailLink(paragraph, kind);
  },

  renderMailLink(parent: HTMLElement, kind: string) {
    const address = we.i18n.get('support.mailto');
    // Encoded because a character such as "&" would end the subject: "A & B" becomes
    // "A%20%26%20B".
    const subject = encodeURIComponent(we.i18n.get(`error.page.contact.subject.${kind}`));
    const target = { href: `mailto:${address}?subject=${subject}`, target: '_blank' };
    const link = domUtil.createEl('a', null, address, target, parent);
    domUtil.text('.', parent);
    link.addEventListener('click', event => {
      // Otherwise the click would also reach the paragraph's handler, which would open the same
      // link a second time in a sheet.
      event.stopPropagation();
      uiUtil.openLink({ useDefault: true }, event);
    });
  },

  async renderLegalLinks(parent: HTMLElement) {
    const { getLegalLinks, renderLegalLink } = await import('~/signin/legal/LegalDocuments');
    const links = await getLegalLinks();
    // The page may have been disposed of while the links were loading. The widget is not yet
    // assigned when initUI calls this method, but it is by the time the awaits above are over.
    if (!links.length || !this.widget) return;
    const block = domUtil.createEl('div', 'legal', null, null, parent);
    for (const link of links) block.append(renderLegalLink(link, 'clickable'));
    domUtil.on(block, 'click', 'a', (event, target) => {
      // Links within the app go through the router, so that the browser does not load the app
      // anew; others open in a sheet.
      const path = uiUtil.parseInternalLink(target);
      if (path) {
        event.preventDefault();
        NavigationMgr.goTo(path);
      } else uiUtil.openLink(inSheet(), event);
    });
  },

  dispose() {
    this.widget?.remove();
    this.widget = undefined;
  },
};
