/** `we.ui.login`: the single login page of branches without configured steps. */
import { zura } from '~/foundation/app/zura';
import { Login } from './Login';

export const login = new Login();

declare global {
  interface WeUi {
    login?: Login;
  }
}
zura.deploy('we.ui.login', () => login);
