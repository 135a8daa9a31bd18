/** `trovane.ui.signin`: the single sign-in page of branches with configured steps. */
import { zura } from '~/foundation/app/zura';
import { SignIn } from './SignIn';

export const signin = new SignIn();

declare global {
  interface TrovaneUi {
    signin?: SignIn;
  }
}
zura.deploy('trovane.ui.signin', () => signin);
