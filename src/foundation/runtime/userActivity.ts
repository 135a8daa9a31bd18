/** Whether somebody is busy, so that what the app does by itself does not disturb them. */
import { isButton, lastInput } from './lastInput';

export { mayTakeFocus, watchInput } from './lastInput';

/** Without a key for this long (ms), somebody has stopped typing. */
const PAUSE = 1500;

const isSubmitKey = (event: Event) =>
  event instanceof KeyboardEvent && event.key === 'Enter' && (event.ctrlKey || event.metaKey);

/**
 * Resolves when nobody is typing, or as soon as the person presses a button. Check afterwards whether what you waited
 * for is still true.
 */
export function whenTypingPauses(): Promise<void> {
  return new Promise(resolve => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const finish = () => {
      clearTimeout(timer);
      for (const type of ['click', 'keydown']) document.removeEventListener(type, handleAction, true);
      resolve();
    };
    // The button's own handlers come first.
    const handleAction = (event: Event) => {
      if (event.type === 'click' ? isButton(event) : isSubmitKey(event)) setTimeout(finish);
    };
    const check = () => {
      const rest = lastInput.typed + PAUSE - Date.now();
      if (rest > 0) timer = setTimeout(check, rest);
      else finish();
    };
    for (const type of ['click', 'keydown']) document.addEventListener(type, handleAction, true);
    check();
  });
}
