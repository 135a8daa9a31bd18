/** The main page of the personal settings. For signed-out users it is the "about" page. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { NavigationData } from '~/navigation/page';
import { getCloseButtons } from '~/navigation/pages/getCloseButtons';
import { getMenuButton, getSidebarButton } from '~/navigation/pages/pageButtons';
import { BaseSettingsPage } from './BaseSettingsPage';
import { chatOptOutCheck } from './chatOptOutCheck';
import { createLogoutRow } from './createLogoutRow';
import { getSections } from './getSections';
import { addRows, createLinkRow, createList, type Row } from './lists';
import { createSupportRows, createWelcomeRow, needsFeedbackPage } from './supportRows';

/**
 * Builds a single page that acts as the settings for signed-in users and as the "about" page for
 * others. `show` first works out whether the page opens as an overlay, which also decides about
 * the chat check on closing. `render` then stacks the groups from top to bottom, and rows that do
 * not apply are passed on as falsy values. The legal rows arrive later, because their module loads
 * on demand, but their list is already in place.
 */
const managesChannels = () =>
  we.authMgr.hasFlag(FeatureFlag.PREVIEW_CHANNEL_SUBSCRIPTIONS) &&
  App.isIOS &&
  App.isCompact &&
  !App.getWhitelabelOption('useSimpleIosSidebar');

class Settings extends BaseSettingsPage {
  override show(data?: NavigationData) {
    // Set on every call, since the same instance can open as an overlay once and as a normal page
    // the next time; `undefined` removes the earlier hook.
    this.afterClose = this.opensAsOverlay(data ?? {}) ? chatOptOutCheck : undefined;
    return super.show(data);
  }

  protected override opensAsOverlay({ forceOverlay, asPage }: NavigationData) {
    // Not `getPage()`: if an overlay was opened first, the home page belongs beneath it.
    const { page } = NavigationMgr;
    // The page cannot lie over itself. Before there is any page, the home link tells whether this
    // one will be the base.
    if (page ? page === this : we.getHomeLink() === '/about') return false;
    // Android uses an overlay from here on, iOS does so unless `asPage` is set, and other
    // platforms need `forceOverlay`.
    return App.isAndroid || !!forceOverlay || (App.isIOS && !asPage);
  }

  protected override getTransition() {
    return 'slide-bottom';
  }

  protected override getHeaderButtons() {
    if (this.isOverlay) return getCloseButtons(event => this._onClose(event));
    if (App.isAndroid) return [getSidebarButton()];
    return App.isIOS ? [null, getMenuButton()] : [null];
  }

  protected render(scroller: HTMLElement) {
    scroller.classList.add('settings-main', 'user-settings');
    const hasUser = we.authMgr.hasUser();
    if (hasUser) scroller.append(...this.createSettingsGroups());
    // With automatic login, signed-in users get the settings groups alone, without legal, support
    // and logout rows or the logo.
    if (hasUser && App.autoLoginEnabled) return;

    scroller.append(
      createList('about-group', we.i18n.get('about.info', we.i18n.get('app.title')), []),
      this.createLegalGroup(hasUser),
      this.createSupportGroup(hasUser),
    );
    if (hasUser) scroller.append(createList('logout-group', null, [createLogoutRow()]));
    if (App.getWhitelabelOption('disableAboutPageLogo')) return;
    // In browsers the leading slash keeps the image independent of the current path; a relative
    // one would be looked up below `/settings/` on a nested address.
    const src = `${App.isNative ? '' : '/'}img/logo_en.png`;
    domUtil.createEl(
      'img',
      null,
      null,
      { src, alt: '' },
      domUtil.createEl('div', 'logo', null, null, scroller),
    );
  }

  private createSettingsGroups() {
    const { i18n } = we;
    // Without any section there is nothing to configure, so this is `false` and `createList`
    // leaves the row out.
    const notifications: Row =
      getSections().length > 0 &&
      createLinkRow(
        i18n.get('settings.notifications.configuration'),
        '/settings/notifications',
        '',
        'notificationSettings',
      );
    const others: Row[] = [
      i18n.getBranchLocales().length > 1 &&
        createLinkRow(i18n.get('settings.language.title'), '/settings/language', '', 'languageSettings'),
      !App.autoLoginEnabled &&
        createLinkRow(i18n.get('settings.account.title'), '/settings/account', '', 'accountSettings'),
    ];
    const groups = [createList('settings-group', i18n.get('settings.title'), [notifications, ...others])];
    if (managesChannels()) {
      const row = createLinkRow(i18n.get('settings.channels.manage'), '/settings/channels');
      groups.push(createList('settings-group', i18n.get('settings.channels'), [row]));
    }
    return groups;
  }

  private createLegalGroup(hasUser: boolean) {
    const list = createList('legal-group', null, []);
    // Signed-out users see every document, signed-in users only those whose visibility is not
    // "none".
    const isListed = ({ visibility }: { visibility?: string }) => !hasUser || visibility !== 'none';
    // Reserves the space of the documents known so far, so that the rows below do not move.
    const known = Object.values(we.authMgr.getBranchLegalDocuments() ?? {});
    // Of three known documents with one set to "none", a signed-in user gets "2" and a signed-out
    // user "3". `fill` uses the same filter, so that the reserved space fits the rows.
    list.style.setProperty('--expected-rows', `${known.filter(isListed).length}`);

    const fill = async ({ getLegalLinks, renderLegalLink }: typeof import('~/signin/legal/legalLinks')) => {
      const links = (await getLegalLinks()).filter(isListed);
      addRows(
        list,
        links.map(link => renderLegalLink(link, 'item with-arrow clickable open-legal')),
      );
    };
    // The list is returned before its rows exist. The reserved space is given up after success and
    // failure alike, so a failed load leaves no gap.
    void import('~/signin/legal/legalLinks')
      .then(fill, reportLoadFailure)
      .finally(() => list.style.removeProperty('--expected-rows'));
    return list;
  }

  private createSupportGroup(hasUser: boolean) {
    const path = hasUser ? '/settings/feedback' : '/about/feedback';
    const marker = we.authMgr.isUpdateAvailable() ? 'with-marker' : '';
    const rows = needsFeedbackPage()
      ? [createLinkRow(we.i18n.get('settings.feedback'), path, marker, 'settingsFeedback')]
      : [...createSupportRows(this), createWelcomeRow()];
    const appInfo = createLinkRow(we.i18n.get('about.appinfo'), '/about/app');
    return createList('support-and-version-group', null, [...rows, appInfo]);
  }
}

/**
 * Identity and title are fixed once, when the module loads, so the login state must be known by
 * then.
 */
export const SettingsPage = we.authMgr.hasUser()
  ? new Settings('settings', we.i18n.get('settings.title'), '')
  : new Settings('about', we.i18n.get('about.title'), '');
