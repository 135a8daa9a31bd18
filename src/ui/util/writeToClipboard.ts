/** Copies a text; rejects if the browser refuses. Pages without HTTPS only have the older command. */
export async function writeToClipboard(text: string) {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  const focused = document.activeElement;
  const field = document.createElement('textarea');
  field.value = text;
  field.style.cssText = 'position: fixed; top: 0; left: 0; width: 2em; height: 2em; opacity: 0';
  // A dialog's focus trap would move the focus back from a field outside it.
  (focused?.closest('[role="dialog"]') ?? document.body).append(field);
  try {
    field.focus();
    field.select();
    if (!document.execCommand('copy')) throw new Error('The browser refuses to copy.');
  } finally {
    field.remove();
    if (focused instanceof HTMLElement) focused.focus();
  }
}
