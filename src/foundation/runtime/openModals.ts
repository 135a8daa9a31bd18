/** The open modals of the newer screens. They have no history entry, but Back closes them before what lies beneath. */
const modals: { close(): void; dialogsBeneath: number }[] = [];

const countDialogs = () => Object.keys(we._dialogs ?? {}).length;

/** Returns the function that takes the modal off the list. */
export function addOpenModal(close: () => void): () => void {
  const modal = { close, dialogsBeneath: countDialogs() };
  modals.push(modal);
  return () => {
    if (modals.includes(modal)) modals.splice(modals.indexOf(modal), 1);
  };
}

/** False when there is none, or a dialog stands above it. */
export function closeTopmostModal(): boolean {
  const modal = modals.at(-1);
  if (!modal || countDialogs() > modal.dialogsBeneath) return false;
  modals.pop();
  modal.close();
  return true;
}
