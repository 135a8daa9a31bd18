/**
 * Closes an open layer, such as a drop-down, with the Escape key. The focus may be anywhere: Safari does not focus a
 * button that is clicked.
 */
import { useEffect, useRef } from 'react';

export function useEscape(isOpen: boolean, close: () => void) {
  const latest = useRef(close);
  latest.current = close;

  useEffect(() => {
    if (!isOpen) return;
    let remove: (() => void) | undefined;
    let isClosed = false;
    // Lazy, because the desktop's header uses this hook at every start.
    import('./HotkeyRegistry').then(
      ({ HotkeyRegistry }) => {
        if (isClosed) return;
        const hotkey = HotkeyRegistry.add('esc', () => latest.current());
        remove = () => HotkeyRegistry.remove(hotkey);
      },
      () => undefined,
    );
    return () => {
      isClosed = true;
      remove?.();
    };
  }, [isOpen]);
}
