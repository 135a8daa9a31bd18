/**
 * Everything that is open besides the dialogs: sheets, questions, and the modals and full-screen steps of the newer
 * screens. They have no history entry, but Back closes them before anything beneath them.
 */
interface OpenModal {
  close(): void;
  /** Called by Back. Returns false if the modal stays open, for example to ask about unsaved input. */
  dismiss(): unknown;
  dialogsBeneath: object[];
}

const modals: OpenModal[] = [];

const getDialogs = (): object[] => Object.values(we._dialogs ?? {});

/** Returns the function that removes the modal from the list. */
export function addOpenModal(close: () => void, dismiss: () => unknown = close): () => void {
  const modal = { close, dismiss, dialogsBeneath: getDialogs() };
  modals.push(modal);
  return () => {
    if (modals.includes(modal)) modals.splice(modals.indexOf(modal), 1);
  };
}

/** Returns false when there is none, or when a dialog is above it. */
export function closeTopmostModal(): boolean {
  const modal = modals.at(-1);
  if (!modal || getDialogs().some(dialog => !modal.dialogsBeneath.includes(dialog))) return false;
  modals.pop();
  if (modal.dismiss() === false) modals.push(modal);
  return true;
}

export function closeAllModals() {
  for (const { close } of modals.splice(0).reverse()) close();
}
