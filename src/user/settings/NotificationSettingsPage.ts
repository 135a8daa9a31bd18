/** Settings for push and e-mail notifications. Several quick changes are saved together. */
import { zura } from '~/foundation/app/zura';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { NotificationChannel, NotificationSettings } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BaseSettingsPage } from './BaseSettingsPage';
import { createSwitchRow, type SwitchRow } from './createSwitchRow';
import { getSections, type NotificationSection } from './getSections';
import { createDescription, createList } from './lists';
import { UserSetting } from './UserSetting';

/**
 * Shows a list per section with a switch per channel and gathers quick flips into one save. A flip
 * replaces the working settings and restarts a timer; when it runs out, the whole record goes to
 * the `UserSetting`, whose callbacks bring the switches back in line with the stored value. The
 * working settings, the switches and the timer are shared state: while the timer is set, the
 * working settings hold changes that the `UserSetting` does not know yet, so a refresh from
 * outside must wait.
 */
const SAVE_DELAY_MS = 500;

type SectionId = NotificationSection['id'];

function isEnabled(settings: NotificationSettings, id: SectionId, toggle: NotificationChannel) {
  // The wider type allows for missing entries: a section or channel that is absent counts as off.
  const entry: Partial<Record<NotificationChannel, boolean>> | undefined = settings[id];
  return entry?.[toggle] === true;
}

class NotificationSettingsPage extends BaseSettingsPage {
  readonly getSections = getSections;
  /** Replaced with each change. Initially it is the session's own record, which must keep the saved values. */
  private _settings: NotificationSettings = {};
  private switches: { id: SectionId; toggle: NotificationChannel; row: SwitchRow }[] = [];
  private saveTimer?: ReturnType<typeof setTimeout>;
  private readonly setting = new UserSetting(
    'notificationSettings',
    () => {
      // With a timer running there are newer flips, and a refresh from the saved value would turn
      // them back.
      if (!this.saveTimer) this._updateNotificationSettings();
      if (this.widget) new Growl(we.i18n.get('settings.notifications.change'), { type: 'success' });
    },
    () => {
      // Also revert changes that are not sent yet: saving only those would report a success.
      this.stopTimer();
      // `UserSetting` has already dropped the failed choice here, so this reads the user's stored
      // record.
      this._updateNotificationSettings();
    },
  );

  constructor() {
    super('settings-notifications', we.i18n.get('settings.notifications.title'));
    we.authMgr.on('notificationSettingsChanged', () => {
      if (!this.saveTimer && !this.setting.isChanging) this._updateNotificationSettings();
    });
  }

  override dispose() {
    // Closing the page within the delay must not lose the flips, so they are sent at once instead
    // of by the timer.
    if (this.saveTimer) this._saveNotificationSettings();
    this.switches = [];
    super.dispose();
  }

  protected render(scroller: HTMLElement) {
    this._settings = this.setting.value ?? {};
    const lists = getSections().map(section => this.renderSection(section));
    if (lists.length) scroller.append(...lists);
    else scroller.append(createTextEl('p', 'blank-slate', we.i18n.get('settings.notifications.blankslate')));
  }

  private renderSection({ id, toggles }: NotificationSection) {
    const rows = toggles.map(toggle => {
      const row = createSwitchRow(this, {
        text: we.i18n.get(`settings.notifications.toggle.${toggle}`),
        label: we.i18n.get(`settings.notifications.label.${id}.${toggle as string}`),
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
    // Both levels are copied because the first object belongs to the session. With `{ posts: {
    // push: true } }`, switching on e-mail gives `{ posts: { push: true, email: true } }`.
    this._settings = { ...this._settings, [id]: { ...this._settings[id], [toggle]: isOn } };
    this.stopTimer();
    // Flips at 0 and 300 ms lead to one save at 800 ms.
    this.saveTimer = setTimeout(() => this._saveNotificationSettings(), SAVE_DELAY_MS);
  }

  private _saveNotificationSettings() {
    // Needed even when the timer has just fired: a leftover handle would look like a pending
    // change and block later refreshes.
    this.stopTimer();
    this.setting.save(this._settings);
  }

  private stopTimer() {
    clearTimeout(this.saveTimer);
    this.saveTimer = undefined;
  }

  private _updateNotificationSettings() {
    this._settings = this.setting.value ?? {};
    // `set` does not call `onToggle`, so a refresh starts no new save.
    for (const { id, toggle, row } of this.switches) row.set(isEnabled(this._settings, id, toggle));
  }
}

export const notificationSettingsPage = new NotificationSettingsPage();

declare global {
  interface WeUiSettings {
    notifications?: NotificationSettingsPage;
  }
}
zura.deploy('we.ui.settings.notifications', () => notificationSettingsPage);
