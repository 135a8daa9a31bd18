/**
 * Closes an open layer, such as a drop-down, with the Escape key. The focus may be anywhere: Safari does not focus a
 * button that is clicked.
 */
import { useEffect, useRef } from 'react';
import { HotkeyRegistry } from './HotkeyRegistry';

export function useEscape(isOpen: boolean, close: () => void) {
  const latest = useRef(close);
  latest.current = close;

  useEffect(() => {
    if (!isOpen) return;
    const hotkey = HotkeyRegistry.add('esc', () => latest.current());
    return () => HotkeyRegistry.remove(hotkey);
  }, [isOpen]);
}
