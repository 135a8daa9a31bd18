/**
 * Closes an open layer, such as a drop-down, with the Escape key. The focus may be anywhere: Safari does not focus a
 * button that is clicked.
 */
import { useEffect, useEffectEvent } from 'react';
import { HotkeyRegistry } from './HotkeyRegistry';

export function useEscape(isOpen: boolean, close: () => void) {
  const onEscape = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    const hotkey = HotkeyRegistry.add('esc', () => onEscape());
    return () => HotkeyRegistry.remove(hotkey);
  }, [isOpen]);
}
