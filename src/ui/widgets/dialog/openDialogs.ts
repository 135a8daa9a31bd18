/** The open dialogs, in the order in which they were opened. `we._dialogs` is used throughout the app. */
import type { DialogOptions } from './dialogOptions';

export interface OpenDialog {
  widget: HTMLElement;
  options: DialogOptions;
  hide(): void;
  cancel(event?: Event): void;
  recalcPos(): void;
  trapFocus(): void;
  untrapFocus(): void;
}

declare global {
  interface We {
    /** The last one is the topmost. */
    _dialogs?: Record<string, OpenDialog>;
  }
}

let count = 0;

export const getOpenDialogs = () => Object.values(we._dialogs ?? {});
export const getTopmostDialog = (): OpenDialog | undefined => getOpenDialogs().at(-1);

/** Returns the function that removes the dialog from the list. */
export function registerDialog(dialog: OpenDialog): () => void {
  count += 1;
  const key = `dialog-${count}`;
  we._dialogs ??= {};
  we._dialogs[key] = dialog;
  return () => void delete we._dialogs?.[key];
}

/** Counts the dialogs, and the windows opened by others, such as the rich-text editor. */
export const ModalCounter = {
  modalCount: 0,
  registerModal() {
    ModalCounter.modalCount += 1;
  },
  unregisterModal() {
    ModalCounter.modalCount -= 1;
  },
  resetModalCount() {
    ModalCounter.modalCount = 0;
  },
  get dialogCount() {
    return getOpenDialogs().length;
  },
  get totalDialogCount() {
    return ModalCounter.modalCount + ModalCounter.dialogCount;
  },
};
