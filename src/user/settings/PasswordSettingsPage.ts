/** The page that contains the form to change the password. */
import { createElement } from 'react';
import { zura } from '~/foundation/app/zura';
import { BaseProviders } from '~/ui/BaseProviders';
import { BaseSettingsPage } from './BaseSettingsPage';
import { ChangePasswordForm } from './ChangePasswordForm';

/**
 * Mounts the React form in the page's scroller. The form is wrapped in the shared providers, and
 * `host` supplies the node to append, so this class holds no state and leaves input and saving to
 * the form.
 */
class PasswordSettingsPage extends BaseSettingsPage {
  protected render(scroller: HTMLElement) {
    scroller.append(this.host(createElement(BaseProviders, null, createElement(ChangePasswordForm))));
  }
}

export const passwordSettingsPage = new PasswordSettingsPage(
  'settings-password',
  we.i18n.get('settings-password.title'),
);

declare global {
  interface WeUiSettings {
    password?: PasswordSettingsPage;
  }
}
zura.deploy('we.ui.settings.password', () => passwordSettingsPage);
