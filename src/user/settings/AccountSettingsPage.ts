/** The user's account: sign-in identity, password, the chat and usage-data switches, sign-out and deletion. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { NavigationData } from '~/navigation/page';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { name } from '~/ui/util/ui/people/names';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BaseSettingsPage } from './BaseSettingsPage';
import { chatOptOutCheck, reopenChat } from './chatOptOutCheck';
import { confirmAccountDeletion } from './confirmAccountDeletion';
import { createLogoutRow } from './createLogoutRow';
import { createSwitchRow, type SwitchRow } from './createSwitchRow';
import {
  addRows,
  createButtonRow,
  createDescription,
  createLinkRow,
  createList,
  createValueRow,
  type Row,
  removeRow,
} from './lists';
import { UserSetting } from './UserSetting';

/**
 * Builds the account lists and keeps two switches in step with stored settings. Both settings
 * record a refusal while their switches show consent, so the value is negated on every way in and
 * out. A toggle saves through its UserSetting, whose callbacks then confirm the change or set the
 * switch from the stored value. The row fields exist only while the page is built, and the
 * callbacks use them to tell whether it still is.
 */
class AccountSettings extends BaseSettingsPage {
  private chatRow?: SwitchRow;
  private trackingRow?: SwitchRow;
  /**
   * The last callback brings the switch back in line with the setting: a chatOptOut of true shows
   * it as off. After disposal there is no row, and the call is skipped.
   */
  private readonly chatOptOut = new UserSetting(
    'chatOptOut',
    () => this.onChatSaved(),
    () => this.chatRow?.set(!this.chatOptOut.value),
  );
  private readonly preventTracking = new UserSetting(
    'preventTracking',
    () => this.onTrackingSaved(),
    () => this.trackingRow?.set(!this.preventTracking.value),
  );

  override show(data?: NavigationData) {
    // Decided anew on each call, so a page that was an overlay before drops the check when shown
    // as a normal page. It is set before the page is handed to the navigation.
    this.afterClose = this.opensAsOverlay(data ?? {}) ? chatOptOutCheck : undefined;
    return super.show(data);
  }

  override dispose() {
    // Tells callbacks of saves still under way that their rows are gone.
    this.chatRow = this.trackingRow = undefined;
    super.dispose();
  }

  protected render(scroller: HTMLElement) {
    const { authMgr, i18n } = we;
    const userName = authMgr.getUserName();
    const usesCode = authMgr.isSimpleCodeUser();
    // Either an address or false; the list below receives a falsy entry for a row that does not
    // apply.
    const email = !usesCode && !authMgr.hasPlaceholderEmailAddress() && authMgr.getPrimaryEmailAddress();
    const hasPassword = !usesCode && !authMgr.isSSOUserOnly();

    let list = createList('', i18n.get('settings.account'), [
      userName && createValueRow(i18n.get('settings.account.identifier'), userName),
      email && createValueRow(i18n.get('settings.account.email'), email),
      hasPassword &&
        createLinkRow(i18n.get('settings.account.password'), '/settings/password', 'action-password'),
      this.createChatRow(),
      this.createTrackingItem(),
      createLogoutRow(),
    ]);
    scroller.append(list);
    if (!App.getWhitelabelOption('disableAccountRemoval')) {
      const row = createButtonRow(i18n.get('settings.account.delete'), 'delete', confirmAccountDeletion);
      list = createList('', null, [row]);
      scroller.append(list);
    }
    // The variable now holds the last list added, so the name joins the delete button, or the
    // account rows if deletion is disabled.
    if (App.getWhitelabelOption('disableProfile'))
      addRows(list, [createValueRow(i18n.get('settings.account.name'), name(authMgr.getUser()))]);
  }

  /** Users who have opted out can always opt in again, even if the branch no longer offers the choice. */
  private createChatRow(): Row {
    const isOptedOut = !!this.chatOptOut.value;
    // Without the chat plugin there is no row, not even for users who have opted out.
    if (!we.authMgr.hasPlugin('chat') || !(isOptedOut || FlagMgr.has(FeatureFlag.CHAT_OPT_OUT))) return;
    const row: SwitchRow = createSwitchRow(this, {
      text: we.i18n.get('settings.account.chat.activate'),
      toggleType: 'push',
      isOn: !isOptedOut,
      // Switching on is saved at once, switching off needs a confirmation first.
      onToggle: isOn => (isOn ? this._toggleChatOpt(row, true) : this.confirmChatOptOut(row)),
    });
    this.chatRow = row;
    return row.element;
  }

  private confirmChatOptOut(row: SwitchRow) {
    // Shows the switch as on while the dialog is open, so cancelling needs no further step.
    row.set(true);
    // The confirmation is wrapped in whileShown, so it has no effect once the page has been
    // disposed of.
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('settings.account.chat.deactivate.title'),
        content: we.i18n.get('settings.account.chat.deactivate.text'),
        okButtonText: we.i18n.get('settings.account.chat.deactivate.disable'),
        cancelButtonText: we.i18n.get('settings.account.chat.deactivate.cancel'),
      },
      this.whileShown(() => this._toggleChatOpt(row, false)),
    );
  }

  private _toggleChatOpt(row: SwitchRow, isEnabled: boolean) {
    // Moves the switch before the save has finished; the setting's callback can still correct it.
    row.set(isEnabled);
    this.chatOptOut.save(!isEnabled);
  }

  private onChatSaved() {
    const row = this.chatRow;
    // The page was disposed of before the save finished, so there is no row to update and the chat
    // is handled for the current page instead.
    if (!row) return reopenChat(NavigationMgr.getPage());
    new Growl(we.i18n.get('settings.account.chat.update'), { type: 'success' });
    // A user who opts in again without the flag loses the row, just as createChatRow would leave
    // it out on the next build.
    if (!this.chatOptOut.value && !FlagMgr.has(FeatureFlag.CHAT_OPT_OUT)) removeRow(row.element);
  }

  private createTrackingItem(): Row {
    const isRefused = !!this.preventTracking.value;
    // Users who have refused keep the switch even without the flag, so that they can change their
    // mind.
    if (!isRefused && !FlagMgr.has(FeatureFlag.ANALYTICS_OPT_OUT)) return;
    const item = domUtil.createEl('div', 'prevent-tracking');
    const row = createSwitchRow(this, {
      text: we.i18n.get('settings.account.tracking.activate'),
      isOn: !isRefused,
      onToggle: isAllowed => this.preventTracking.save(!isAllowed),
    });
    this.trackingRow = row;
    item.append(row.element, createDescription(we.i18n.get('settings.account.tracking.description')));
    return item;
  }

  private onTrackingSaved() {
    // The parent is the element that createTrackingItem wrapped around the row, so removing it
    // takes the description along.
    const item = this.trackingRow?.element.parentElement;
    if (!item) return;
    we.api.discover().fail(defaultOnError);
    new Growl(we.i18n.get('settings.account.tracking.update'), { type: 'success' });
    if (!this.preventTracking.value && !FlagMgr.has(FeatureFlag.ANALYTICS_OPT_OUT)) removeRow(item);
  }
}

export const AccountSettingsPage = new AccountSettings(
  'settings-account',
  we.i18n.get('settings.account.title'),
);
