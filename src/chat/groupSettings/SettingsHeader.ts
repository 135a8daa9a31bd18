/** The header of the group settings: back, title and, for administrators, the button that saves the title. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { createPanelButton } from '../panel';

interface SettingsHeaderOptions {
  title: string;
  onBack(event: Event): void;
  /** Only set in admin mode. */
  onSave?: (event: Event) => void;
}

/**
 * Builds one of two headers once, at construction; later calls only change the save button or
 * remove the widget.
 */
export class SettingsHeader {
  readonly widget: HTMLElement;
  private pageHeader?: Header;

  constructor(options: SettingsHeaderOptions) {
    // renderForMobile also sets pageHeader, which dispose needs later; in a browser the field
    // stays undefined.
    this.widget = App.isMobile ? this.renderForMobile(options) : this.renderForBrowser(options);
  }

  /**
   * Looks the button up by its class on each call, so both variants have to keep "save" among its
   * classes.
   */
  setSaveState(state: 'disabled' | 'enabled' | 'saving') {
    const button = this.widget.querySelector<HTMLElement>('button.save');
    // Loading ends first, whatever the new state is, so that a failed save can go straight back to
    // 'enabled'.
    setBtnLoading(button, false);
    // The second argument forces the result: 'disabled' sets the attribute, 'enabled' removes it,
    // and repeating a state changes nothing.
    if (state !== 'saving') button?.toggleAttribute('disabled', state === 'disabled');
    else if (App.isMobile) setBtnLoading(button, true, '', true);
    else setBtnLoading(button, true, we.i18n.get('widget.chat.group-settings.save.loading'));
  }

  dispose() {
    // Only the mobile variant has a Header object to dispose; the plain element of the browser
    // variant just leaves the DOM.
    this.pageHeader?.dispose();
    this.widget.remove();
  }

  private renderForBrowser({ title, onBack, onSave }: SettingsHeaderOptions) {
    const header = domUtil.createEl('div', 'header');
    const back = createPanelButton('back', we.i18n.get('widget.chat.group-settings.back'), onBack);
    header.append(back, createTextEl('strong', 'title', title));
    // Without onSave there is no button at all, rather than a disabled one.
    if (onSave)
      header.append(createPanelButton('save', we.i18n.get('widget.chat.group-settings.save'), onSave));
    return header;
  }

  private renderForMobile({ title, onBack, onSave }: SettingsHeaderOptions) {
    const save: HeaderButtonSpec = {
      type: 'save right we-icon header-button-groupsettings',
      text: IconChar.checkmark,
      label: we.i18n.get('widget.chat.contacts.done'),
      action: onSave,
    };
    this.pageHeader = new Header({
      title: { text: title },
      buttons: [{ action: onBack }, ...(onSave ? [save] : [])],
      asOverlay: true,
      bypassComponent: true,
    });
    return this.pageHeader.getWidget();
  }
}
