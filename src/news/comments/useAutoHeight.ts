/** Makes a text field grow with its text. It does not shrink, so that nothing moves while deleting. */
import { type CSSProperties, type RefObject, useCallback, useLayoutEffect, useState } from 'react';

export function useAutoHeight(
  field: RefObject<HTMLTextAreaElement | null>,
  defaultHeight?: number,
  maxHeight = Number.POSITIVE_INFINITY,
) {
  const [height, setHeight] = useState(defaultHeight);
  const [overflow, setOverflow] = useState<CSSProperties['overflow']>('hidden');

  const grow = useCallback(() => {
    const { scrollHeight = 0, offsetHeight = 0, clientHeight = 0 } = field.current ?? {};
    const needed = scrollHeight + offsetHeight - clientHeight;
    const isFull = needed > maxHeight;
    setHeight((current = 0) => (isFull ? maxHeight : Math.max(current, needed)));
    setOverflow(isFull ? undefined : 'hidden');
  }, [field, maxHeight]);

  // Also adjusts the height to an initial text and to a rotated screen.
  useLayoutEffect(() => {
    const element = field.current;
    if (!element || !globalThis.ResizeObserver) return;
    let width = 0;
    const observer = new ResizeObserver(([{ contentRect }]) => {
      if (contentRect.width === width) return;
      width = contentRect.width;
      grow();
    });
    observer.observe(element);
    const startAgain = () => setHeight(defaultHeight);
    element.form?.addEventListener('reset', startAgain);
    return () => {
      observer.disconnect();
      element.form?.removeEventListener('reset', startAgain);
    };
  }, [field, grow, defaultHeight]);

  return { style: { height, overflow, resize: 'none' } satisfies CSSProperties, onInput: grow };
}
