/** When the person has last typed and pressed something, in ms since 1970. It is in the start bundle, so keep it tiny. */
export const lastInput = { typed: 0, pressed: 0 };

/** A second click on the same place, and the keys that silence a screen reader, do not count. */
function note({ type, detail, key }: Event & { detail?: number; key?: string }) {
  if (type === 'mousedown') lastInput.pressed = (detail ?? 0) > 1 ? lastInput.pressed : Date.now();
  else if (!/^(Control|Shift|Alt|Meta)$/.test(key ?? '')) lastInput.typed = Date.now();
}

/** The document does not see what happens in its frames, so the editor's frame is watched, too. */
export function watchInput(target: Document) {
  for (const type of ['keydown', 'input', 'mousedown']) target.addEventListener(type, note, true);
}

watchInput(document);
