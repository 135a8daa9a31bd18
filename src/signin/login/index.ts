/** `we.ui.login`, the one login page of branches that have set up no steps of their own. */
import { zura } from '~/foundation/app/zura';
import { Login } from './Login';

export const login = new Login();

declare global {
  interface WeUi {
    login?: Login;
  }
}
zura.deploy('we.ui.login', () => login);
