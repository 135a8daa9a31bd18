/** What the forms of the sign-in pages tell: which field is meant, what went wrong, that something is under way. */
import { App } from '~/foundation/app/App';
import type { GrowlMessage, GrowlOptions } from '~/foundation/app/growlStore';
import { type ApiError, ClientErrorType } from '~/foundation/server/api/ApiError';
import uiUtil from '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';

let shownMessage: HTMLElement | undefined;

export function showMessage(message: GrowlMessage, options?: GrowlOptions) {
  shownMessage = new Growl(message, options);
}

/** What was said about one view would mislead on the next. */
export const removeMessage = () => shownMessage?.remove();

/** The texts of these failures name what was typed, and count as markup. */
export const naming = (error: ApiError, typed: string) => ({ ...error, input: uiUtil.encodeHTML(typed) });
export const getDomain = (address: string) => address.slice(address.lastIndexOf('@') + 1);

/** `flashes` draw the eye to the fields that are meant. Gives false, as the answer of a failed check. */
export function reportError(error: GrowlMessage, flashes: (() => unknown)[] = []): false {
  // The person has stopped the sign-in, by declining the terms for example.
  if (typeof error === 'object' && error.type === ClientErrorType.aborted) return false;
  if (flashes.length) {
    // The keyboard would hide the message.
    if (App.isIOS) uiUtil.blur();
    requestAnimationFrame(() => {
      for (const flash of flashes) flash();
    });
  }
  showMessage(error);
  return false;
}

/** Gives the function that makes the button usable again. */
export function keepBusy(button: HTMLElement | null | undefined, text: string): () => void {
  const busyButton = uiUtil.setBtnLoading(button, true, text, true);
  return () => void uiUtil.setBtnLoading(busyButton, false);
}
