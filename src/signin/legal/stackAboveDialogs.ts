/**
 * People read the terms while a dialog still asks them to accept. The page above it then counts as the topmost
 * dialog: the phone's back button closes the page alone, and nothing beneath can be reached.
 */
import type { Page } from '~/navigation/page';
import { getOpenDialogs, registerDialog } from '~/ui/widgets/dialog/openDialogs';

const ignore = () => undefined;

/** Gives the function that leaves the place to the dialogs again; nothing when there are none. */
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
  return () => {
    unregister();
    setInert(false);
  };
}
