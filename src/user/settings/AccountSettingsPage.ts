/** The user's account: sign-in identity, password, the chat and usage-data switches, sign-out and deletion. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { ApiError } from '~/foundation/server/api';
import type { NavigationData } from '~/navigation/page';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { name } from '~/ui/util/ui/people/names';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BaseSettingsPage } from './BaseSettingsPage';
import { chatOptOutCheck } from './chatOptOutCheck';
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

class AccountSettings extends BaseSettingsPage {
  override show(data?: NavigationData) {
    this.afterClose = this.opensAsOverlay(data ?? {}) ? chatOptOutCheck : undefined;
    return super.show(data);
  }

  protected render(scroller: HTMLElement) {
    const { authMgr, i18n } = we;
    const userName = authMgr.getUserName();
    const usesCode = authMgr.isSimpleCodeUser();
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
    if (App.getWhitelabelOption('disableProfile'))
      addRows(list, [createValueRow(i18n.get('settings.account.name'), name(authMgr.getUser()))]);
  }

  /** Users who have opted out can always opt in again, even if the branch no longer offers the choice. */
  private createChatRow(): Row {
    const isOptedOut = we.authMgr.isChatOptOut();
    if (!we.authMgr.hasPlugin('chat') || !(isOptedOut || FlagMgr.has(FeatureFlag.CHAT_OPT_OUT))) return;
    const row: SwitchRow = createSwitchRow(this, {
      text: we.i18n.get('settings.account.chat.activate'),
      toggleType: 'push',
      isOn: !isOptedOut,
      onToggle: isOn => (isOn ? this._toggleChatOpt(row, true) : this.confirmChatOptOut(row)),
    });
    return row.element;
  }

  private confirmChatOptOut(row: SwitchRow) {
    row.set(true);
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
    row.set(isEnabled);
    const onSaved = () => {
      new Growl(we.i18n.get('settings.account.chat.update'), { type: 'success' });
      if (isEnabled && !FlagMgr.has(FeatureFlag.CHAT_OPT_OUT)) removeRow(row.element);
    };
    const onFailed = (error: ApiError) => {
      defaultOnError(error);
      row.set(!we.authMgr.isChatOptOut());
    };
    we.api
      .updateUserConfig({ chatOptOut: !isEnabled })
      .done(this.whileShown(onSaved))
      .fail(this.whileShown(onFailed));
  }

  private createTrackingItem(): Row {
    const isRefused = we.authMgr.hasPreventTracking();
    if (!isRefused && !FlagMgr.has(FeatureFlag.ANALYTICS_OPT_OUT)) return;
    const item = domUtil.createEl('div', 'prevent-tracking');
    const row: SwitchRow = createSwitchRow(this, {
      text: we.i18n.get('settings.account.tracking.activate'),
      isOn: !isRefused,
      onToggle: isAllowed => this._saveTrackingSettings(item, row, isAllowed),
    });
    item.append(row.element, createDescription(we.i18n.get('settings.account.tracking.description')));
    return item;
  }

  private _saveTrackingSettings(item: HTMLElement, row: SwitchRow, isAllowed: boolean) {
    const onFailed = this.whileShown((error: ApiError) => {
      defaultOnError(error);
      row.set(!we.authMgr.hasPreventTracking());
    });
    const onSaved = this.whileShown(() => {
      new Growl(we.i18n.get('settings.account.tracking.update'), { type: 'success' });
      if (isAllowed && !FlagMgr.has(FeatureFlag.ANALYTICS_OPT_OUT)) removeRow(item);
      we.api.discover().fail(onFailed);
    });
    we.api.updateUserConfig({ preventTracking: !isAllowed }).done(onSaved).fail(onFailed);
  }
}

export const AccountSettingsPage = new AccountSettings(
  'settings-account',
  we.i18n.get('settings.account.title'),
);
