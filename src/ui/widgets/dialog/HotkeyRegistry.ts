/** Keyboard shortcuts of screens and dialogs. The one registered last wins, so the topmost dialog gets its keys. */
interface Hotkey {
  combo: string;
  handler: (event: KeyboardEvent) => unknown;
  /** The shortcut counts only while this element has the focus. */
  element?: Element;
}

const keyNames: Record<string, string> = { escape: 'esc', ' ': 'space' };
const hotkeys: Hotkey[] = [];

function toCombo(event: KeyboardEvent): string {
  const key = event.key.toLowerCase();
  const modifiers = [event.metaKey && 'meta', event.ctrlKey && 'ctrl'].filter(Boolean);
  return [...modifiers, keyNames[key] ?? key].join('+');
}

function handleKey(event: KeyboardEvent) {
  if (event.defaultPrevented || !event.key) return;
  const combo = toCombo(event);
  const hotkey = hotkeys.findLast(
    ({ combo: known, element }) => known === combo && (!element || element === document.activeElement),
  );
  if (!hotkey) return;
  event.preventDefault();
  hotkey.handler(event);
}

export const HotkeyRegistry = {
  /** `combo` is "esc", or "meta" or "ctrl" with "+enter". Gives the handle for `remove`. */
  add(combo: string, handler: Hotkey['handler'], { element }: { element?: Element } = {}): Hotkey {
    if (!hotkeys.length) document.addEventListener('keydown', handleKey);
    const hotkey = { combo, handler, element };
    hotkeys.push(hotkey);
    return hotkey;
  },
  remove(hotkey?: Hotkey | null) {
    const at = hotkey ? hotkeys.indexOf(hotkey) : -1;
    if (at < 0) return;
    hotkeys.splice(at, 1);
    if (!hotkeys.length) document.removeEventListener('keydown', handleKey);
  },
};
