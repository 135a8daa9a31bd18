/**
 * Keyboard shortcuts of screens and dialogs. Shortcuts of the focused element come first, then the one registered
 * last, so that the topmost dialog receives its keys.
 */
interface Hotkey {
  combo: string;
  /** Returning false passes the event on to the next shortcut. */
  handler: (event: KeyboardEvent) => unknown;
  /** The shortcut only works while this element has the focus. */
  element?: Element;
}

const keyNames: Record<string, string> = { escape: 'esc', ' ': 'space' };
const hotkeys: Hotkey[] = [];

function toCombo(event: KeyboardEvent): string {
  const key = event.key.toLowerCase();
  const modifiers = [event.metaKey && 'meta', event.ctrlKey && 'ctrl'].filter(Boolean);
  return [...modifiers, keyNames[key] ?? key].join('+');
}

/** Keys with which a Japanese or Chinese word is composed. Safari marks the last one only by its code. */
const isComposing = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229;

function handleKey(event: KeyboardEvent) {
  if (event.defaultPrevented || !event.key || isComposing(event)) return;
  const combo = toCombo(event);
  const known = hotkeys.filter(hotkey => hotkey.combo === combo).reverse();
  const ofFocus = known.filter(({ element }) => element && element === document.activeElement);
  const ofScreen = known.filter(({ element }) => !element);
  if ([...ofFocus, ...ofScreen].some(({ handler }) => handler(event) !== false)) event.preventDefault();
}

export const HotkeyRegistry = {
  /** `combo` is "esc", or "meta" or "ctrl" with "+enter". Returns the handle for `remove`. */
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
