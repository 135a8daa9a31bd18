/** Settings for push and e-mail notifications. Several quick changes are saved together. */
import { zura } from '~/foundation/app/zura';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { ApiError } from '~/foundation/server/api';
import type { NotificationChannel, NotificationSettings } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BaseSettingsPage } from './BaseSettingsPage';
import { createSwitchRow, type SwitchRow } from './createSwitchRow';
import { getSections, type NotificationSection } from './getSections';
import { createDescription, createList } from './lists';

const SAVE_DELAY_MS = 500;

type SectionId = NotificationSection['id'];

function isEnabled(settings: NotificationSettings, id: SectionId, toggle: NotificationChannel) {
  const entry: Partial<Record<NotificationChannel, boolean>> | undefined = settings[id];
  return entry?.[toggle] === true;
}

const getSavedSettings = () => we.authMgr.getNotificationSettings() ?? {};

class NotificationSettingsPage extends BaseSettingsPage {
  readonly getSections = getSections;
  /** Replaced with each change. Initially it is the session's own record, which must keep the saved values. */
  private _settings: NotificationSettings = {};
  private switches: { id: SectionId; toggle: NotificationChannel; row: SwitchRow }[] = [];
  private saveTimer?: ReturnType<typeof setTimeout>;
  private runningSaves = 0;

  constructor() {
    super('settings-notifications', we.i18n.get('settings.notifications.title'));
    we.authMgr.on('notificationSettingsChanged', settings => {
      if (!this._isChanging) this._updateNotificationSettings(settings);
    });
  }

  override dispose() {
    if (this.saveTimer) void we.api.updateUserConfig({ notificationSettings: this._settings });
    clearTimeout(this.saveTimer);
    this.saveTimer = undefined;
    this.runningSaves = 0;
    this.switches = [];
    super.dispose();
  }

  protected render(scroller: HTMLElement) {
    this._settings = getSavedSettings();
    const lists = getSections().map(section => this.renderSection(section));
    if (lists.length) scroller.append(...lists);
    else scroller.append(createTextEl('p', 'blank-slate', we.i18n.get('settings.notifications.blankslate')));
  }

  private get _isChanging() {
    return !!this.saveTimer || this.runningSaves > 0;
  }

  private renderSection({ id, toggles }: NotificationSection) {
    const rows = toggles.map(toggle => {
      const row = createSwitchRow(this, {
        text: we.i18n.get(`settings.notifications.toggle.${toggle}`),
        label: we.i18n.get(`settings.notifications.label.${id}.${toggle}`),
        toggleType: toggle,
        isOn: isEnabled(this._settings, id, toggle),
        onToggle: isOn => this.onFlip(id, toggle, isOn),
      });
      this.switches.push({ id, toggle, row });
      return row.element;
    });
    const list = createList(`notifications-${id}`, we.i18n.get(`settings.notifications.${id}.title`), rows);
    list.dataset.sectionId = id;
    list.append(createDescription(we.i18n.get(`settings.notifications.${id}.description`)));
    return list;
  }

  private onFlip(id: SectionId, toggle: NotificationChannel, isOn: boolean) {
    ActivityTracker.trackActivity(ActivityTracker.EVENTS.NOTIFICATIONS_SETTINGS_UPDATED, {
      type: 'notifications',
      source: 'user menu settings',
      notificationContent: id,
      notificationType: toggle,
      notificationSettingStatus: isOn ? 'enabled' : 'disabled',
    });
    this._settings = { ...this._settings, [id]: { ...this._settings[id], [toggle]: isOn } };
    clearTimeout(this.saveTimer);
    this.saveTimer = setTimeout(() => this._saveNotificationSettings(), SAVE_DELAY_MS);
  }

  private _saveNotificationSettings() {
    this.saveTimer = undefined;
    this.runningSaves++;
    const onSaved = () => {
      this.runningSaves--;
      if (!this._isChanging) this._updateNotificationSettings(getSavedSettings());
      new Growl(we.i18n.get('settings.notifications.change'), { type: 'success' });
    };
    const onFailed = (error: ApiError) => {
      this.runningSaves--;
      // Also revert changes that are not sent yet: saving only those would report a success.
      clearTimeout(this.saveTimer);
      this.saveTimer = undefined;
      this._updateNotificationSettings(getSavedSettings());
      defaultOnError(error);
    };
    we.api
      .updateUserConfig({ notificationSettings: this._settings })
      .done(this.whileShown(onSaved))
      .fail(this.whileShown(onFailed));
  }

  private _updateNotificationSettings(settings: NotificationSettings) {
    this._settings = settings;
    for (const { id, toggle, row } of this.switches) row.set(isEnabled(settings, id, toggle));
  }
}

export const notificationSettingsPage = new NotificationSettingsPage();

declare global {
  interface WeUiSettings {
    notifications?: NotificationSettingsPage;
  }
}
zura.deploy('we.ui.settings.notifications', () => notificationSettingsPage);
