/**
 * People read the terms while a dialog still asks them to accept. The page above it then counts as the topmost
 * dialog: the phone's back button closes the page alone, and the focus stays in it.
 */
import { Accessibility } from '../../foundation/runtime/accessibility/Accessibility';
import type { Page } from '../../navigation/page';
import { getOpenDialogs, registerDialog } from '../../ui/widgets/dialog/openDialogs';

type Trap = ReturnType<typeof Accessibility.trapFocus>;

/** Gives the function that leaves the place to the dialogs again; nothing when there are none. */
export function standAboveDialogs(page: Page): (() => void) | undefined {
  const { widget, content } = page;
  if (!widget || !content || !getOpenDialogs().length) return undefined;
  let trap: Trap | undefined;
  const trapFocus = () => {
    trap ??= Accessibility.trapFocus(widget);
  };
  const untrapFocus = () => {
    Accessibility.untrapFocus(trap);
    trap = undefined;
  };
  const close = () => page._onClose?.();
  const unregister = registerDialog({
    widget: content,
    options: {},
    hide: close,
    cancel: close,
    recalcPos() {},
    trapFocus,
    untrapFocus,
  });
  trapFocus();
  return () => {
    unregister();
    untrapFocus();
  };
}
