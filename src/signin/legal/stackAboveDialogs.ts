/**
 * Lets users read the terms while a dialog asks them to accept. The page is registered as the topmost dialog, so that
 * the phone's Back button closes only the page and everything beneath is inert.
 */
import type { Page } from '~/navigation/page';
import { getOpenDialogs, registerDialog } from '~/ui/widgets/dialog/openDialogs';
import { closeOnBack } from './closeOnBack';

const ignore = () => undefined;

/** Returns a function that restores the dialogs, or undefined if there are none. */
export function stackAboveDialogs(page: Page): (() => void) | undefined {
  const beneath = getOpenDialogs();
  if (!page.content || !beneath.length) return undefined;
  const setInert = (isInert: boolean) => {
    for (const { widget } of beneath) widget.inert = isInert;
  };
  const close = () => page._onClose?.();
  setInert(true);
  const unregister = registerDialog({
    widget: page.content,
    options: {},
    hide: close,
    cancel: close,
    recalcPos: ignore,
    trapFocus: ignore,
    untrapFocus: ignore,
  });
  const leaveHistory = closeOnBack(close);
  return () => {
    unregister();
    leaveHistory();
    setInert(false);
  };
}
