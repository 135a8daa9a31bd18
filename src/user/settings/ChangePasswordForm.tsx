/** The form to change the user's password. The backend checks the password policy. */

import { type ReactNode, type Ref, type SyntheticEvent, useRef, useState } from 'react';
import type { Markup } from '~/foundation/app/markup';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { isLost } from '~/foundation/server/api/createOnce';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Loader } from '~/ui/widgets/spinner/Loader';
import '~/ui/widgets/inputs/inputGroup.css';

/**
 * Checks the three password fields in the browser, sends the change and copes with responses that
 * never arrive. Refs hold the inputs, which React does not control, as well as two facts that need
 * no new rendering: the last lost attempt and whether the form is already done. A lost attempt is
 * passed to the next call, which can then retry with the password that may have been set. Only the
 * loading state causes a new rendering.
 */
function focusOnError(message: Markup, field: HTMLElement) {
  new Growl(message);
  field.focus();
}

interface Passwords {
  oldPassword: string;
  password: string;
}

/**
 * Not enough to tell that the old password was wrong; the parameter name is checked as well.
 */
const INVALID_PARAMETER = 4003;

/** If the response to the `former` attempt was lost, its new password may be the current one by now. */
const changePassword = (passwords: Passwords, former?: Passwords) =>
  we.api.updateCredentials(passwords).then(undefined, (error: ApiError) => {
    const isWrong = error.identifier === INVALID_PARAMETER && error.extended?.parameterName === 'oldPassword';
    // Suppose the change from A to B was lost and the user now enters A and C. A is refused, and
    // as it is also the former old password, the request is repeated with B. Without a former
    // attempt the error is simply passed on.
    if (!isWrong || former?.oldPassword !== passwords.oldPassword) throw error;
    return we.api.updateCredentials({ ...passwords, oldPassword: former.password });
  });

export function ChangePasswordForm() {
  const [isLoading, setIsLoading] = useState(false);
  /** The attempt whose response was lost. */
  const lostRef = useRef<Passwords>(undefined);
  /** Whether nothing was typed since the password has been changed: another press then belongs to that change. */
  const isDoneRef = useRef(false);
  const currentPasswordRef = useRef<HTMLInputElement>(null);
  const newPasswordRef = useRef<HTMLInputElement>(null);
  const confirmPasswordRef = useRef<HTMLInputElement>(null);

  function onSubmit(event: SyntheticEvent<HTMLFormElement>) {
    event.preventDefault();
    if (isDoneRef.current) return;
    // Read now, because React clears currentTarget once the handler has returned and reset() is
    // called later.
    const form = event.currentTarget;
    const [current, next, confirmation] = [
      currentPasswordRef.current,
      newPasswordRef.current,
      confirmPasswordRef.current,
    ];
    if (!current || !next || !confirmation) return;
    // The checks follow the order of the fields, so the first one that fails gets the message and
    // the focus.
    if (!current.value) return focusOnError(we.i18n.get('error.signup.old-password-input'), current);
    if (!next.value) return focusOnError(we.i18n.get('error.signup.password-input'), next);
    if (confirmation.value !== next.value)
      return focusOnError(we.i18n.get('error.signup.password-confirm-input'), confirmation);

    // The disabled button also stops submission with the Enter key.
    setIsLoading(true);
    // Copied before the request, so later typing does not change what is remembered as lost.
    const passwords = { oldPassword: current.value, password: next.value };
    changePassword(passwords, lostRef.current)
      .done(() => {
        lostRef.current = undefined;
        new Growl(we.i18n.get('settings-password.done'), { type: 'success' });
        // A reset fires no input event, so the form's onInput does not undo the flag set next.
        form.reset();
        isDoneRef.current = true;
      })
      .fail(error => {
        // Other errors leave an earlier lost attempt in place, as they say nothing about its
        // outcome.
        if (isLost(error)) lostRef.current = passwords;
        defaultOnError(error);
      })
      .always(() => setIsLoading(false));
  }

  return (
    <form
      className="ma-list"
      aria-labelledby="change-password-title"
      onSubmit={onSubmit}
      onInput={() => {
        // Input events bubble, so typing in any of the three fields allows a new submission.
        isDoneRef.current = false;
      }}
    >
      <h2 id="change-password-title">{we.i18n.get('settings-password.title')}</h2>
      <div className="rows settings-form">
        <PasswordField
          ref={currentPasswordRef}
          id="current_password"
          label={we.i18n.get('settings-password.placeholder.old-password')}
          autoComplete="current-password"
        >
          <p className="hint">{we.i18n.get('settings-password.reset-hint')}</p>
        </PasswordField>
        <PasswordField
          ref={newPasswordRef}
          id="new_password"
          label={we.i18n.get('settings-password.placeholder1')}
        />
        <PasswordField
          ref={confirmPasswordRef}
          id="confirm_new_password"
          label={we.i18n.get('settings-password.placeholder2')}
        />
        <button type="submit" className="default" disabled={isLoading}>
          {isLoading && <Loader spinOptions={{ radius: 2, length: 3, lines: 9 }} />}
          {we.i18n.get(isLoading ? 'settings-password.loading' : 'settings-password.submit')}
        </button>
      </div>
    </form>
  );
}

interface PasswordFieldProps {
  id: string;
  label: string;
  autoComplete?: string;
  ref: Ref<HTMLInputElement>;
  children?: ReactNode;
}

/**
 * The remaining props are spread after the defaults: 'current-password' replaces 'new-password'
 * for the first field, while the other two keep the default. The ref and id reach the input the
 * same way, and the label uses that id.
 */
const PasswordField = ({ label, children, ...inputProps }: PasswordFieldProps) => (
  <div>
    <label htmlFor={inputProps.id}>{label}</label>
    <div className="input-group custom-icon with-icon">
      <Icon char={IconChar.key} />
      <input
        type="password"
        autoComplete="new-password"
        data-snap-ignore-onfocus={we.platform === 'ios' || undefined}
        {...inputProps}
      />
    </div>
    {children}
  </div>
);
