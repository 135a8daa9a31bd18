/** `trovane.ui.signin`, the one sign-in page of branches that have set up their own steps. */
import { zura } from '~/foundation/app/zura';
import { SignIn } from './SignIn';

export const signin = new SignIn();

declare global {
  interface TrovaneUi {
    signin?: SignIn;
  }
}
zura.deploy('trovane.ui.signin', () => signin);
