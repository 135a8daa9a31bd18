/**
 * Detects content that was copied in one of this app's editors. Only that may contain widgets and styles. The library's
 * own marker is not sufficient, because any web page can put it on the clipboard.
 */
import type { Editor } from 'hugerte';
import { LocalStore } from '~/foundation/state/storage/LocalStore';

const CLIPBOARD_TYPE = 'application/x-trovane-editor';
const STORAGE_KEY = 'editor_clipboard_token';

/** Used if the browser blocks storage. */
const fallbackToken = crypto.getRandomValues(new Uint32Array(4)).join('-');

/** Stored, so that copying works between tabs. */
function getToken(): string {
  const stored = LocalStore.getItem<string>(STORAGE_KEY);
  if (!stored) LocalStore.setItem(STORAGE_KEY, fallbackToken);
  return stored ?? fallbackToken;
}

/** Returns a function that tells whether the current paste or drop is such a copy. */
export function watchOwnCopies(editor: Editor): () => boolean {
  let isOwn = false;
  editor.on('paste', ({ clipboardData }) => {
    isOwn = clipboardData?.getData(CLIPBOARD_TYPE) === getToken();
  });
  editor.on('drop', ({ dataTransfer }) => {
    isOwn = dataTransfer?.getData(CLIPBOARD_TYPE) === getToken();
  });
  // After the library's handlers, which clear the clipboard before they write to it.
  editor.on('init', () => {
    editor.on('copy cut', ({ clipboardData }) => clipboardData?.setData(CLIPBOARD_TYPE, getToken()));
    editor.on('dragstart', ({ dataTransfer }) => dataTransfer?.setData(CLIPBOARD_TYPE, getToken()));
  });
  return () => isOwn;
}
