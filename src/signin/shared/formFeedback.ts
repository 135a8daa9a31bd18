/** Feedback of the sign-in forms: highlighted fields, error messages and loading states. */
import { App } from '~/foundation/app/App';
import type { GrowlMessage, GrowlOptions } from '~/foundation/app/growlStore';
import { type ApiError, isAborted } from '~/foundation/server/api/ApiError';
import uiUtil from '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';

let shownMessage: HTMLElement | undefined;

export function showMessage(message: GrowlMessage, options?: GrowlOptions) {
  shownMessage = new Growl(message, options);
}

/** A message about one view would be misleading in the next. */
export const removeMessage = () => shownMessage?.remove();

/** Adds the typed value to the error, for texts that mention it. */
export const naming = (error: ApiError, typed: string) => ({ ...error, input: typed });
/** A form without user name and password: the error must refer to the access code. */
export const toCodeError = (error: ApiError): ApiError =>
  error.type === 'LoginFailedException' ? { ...error, type: 'InvalidVerificationCodeException' } : error;

export const getDomain = (address: string) => address.slice(address.lastIndexOf('@') + 1);

/** The user has cancelled the sign-in by declining the terms, or their session has ended. */
export const wasCancelled = (error: GrowlMessage) => isAborted(error);

/** `flashes` highlight the affected fields. Always returns false, so that a failed check can return the result. */
export function reportError(error: GrowlMessage, flashes: (() => unknown)[] = []): false {
  if (wasCancelled(error)) return false;
  if (flashes.length) {
    // The on-screen keyboard would hide the message.
    if (App.isIOS) uiUtil.blur();
    requestAnimationFrame(() => {
      for (const flash of flashes) flash();
    });
  }
  showMessage(error);
  return false;
}

/** Returns a function that enables the button again. */
export function keepBusy(button: HTMLElement | null | undefined, text: string): () => void {
  const busyButton = uiUtil.setBtnLoading(button, true, text, true);
  return () => void uiUtil.setBtnLoading(busyButton, false);
}
