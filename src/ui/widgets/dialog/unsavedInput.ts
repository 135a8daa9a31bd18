/** What has been entered in the open dialogs. It is lost if the page reloads before a dialog is confirmed. */
type HasChanged = () => boolean;

const dialogs = new Set<HasChanged>();

/** Returns the function to call when the dialog closes. */
export function watchUnsavedInput(hasChanged: HasChanged): () => void {
  dialogs.add(hasChanged);
  return () => void dialogs.delete(hasChanged);
}

export const hasUnsavedInput = () => [...dialogs].some(hasChanged => hasChanged());
