/** A button for visitors of the public area that opens the sign-in. */
import { onClickPublicAreaLoginHint } from '../../util/ui/signInHint';

interface PublicLoginButtonProps {
  text: string;
  buttonClass?: string;
}

export const PublicLoginButton = ({ text, buttonClass = 'positive' }: PublicLoginButtonProps) => (
  <button
    type="button"
    className={buttonClass}
    onClick={event => onClickPublicAreaLoginHint(event.nativeEvent)}
  >
    {text}
  </button>
);
