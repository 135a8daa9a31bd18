/** What the forms of the sign-in pages tell: which field is meant, what went wrong, that something is under way. */
import { App } from '../../foundation/app/App';
import type { GrowlMessage } from '../../foundation/app/growlStore';
import uiUtil from '../../ui/util/ui';
import { Growl } from '../../ui/widgets/growl/Growl';

/** `flashes` draw the eye to the fields that are meant. Gives false, as the answer of a failed check. */
export function reportError(error: GrowlMessage, flashes: (() => unknown)[] = []): false {
  if (flashes.length) {
    // The keyboard would hide the message.
    if (App.isIOS) uiUtil.blur();
    requestAnimationFrame(() => {
      for (const flash of flashes) flash();
    });
  }
  new Growl(error);
  return false;
}

/** Gives the function that makes the button usable again. */
export function keepBusy(button: HTMLElement | null | undefined, text: string): () => void {
  const busyButton = uiUtil.setBtnLoading(button, true, text, true);
  return () => void uiUtil.setBtnLoading(busyButton, false);
}
