/** Handles dragging in the slider's container with mouse or touch. Positions are integer percentages. */
import { type PointerEvent, useRef } from 'react';
import { heroImageValueUtil } from '~/content/widgets/heroImage/heroImageValueUtil';

/** Safari starts a selection even from an element with `user-select: none`. */
function preventSelectionWhileCaptured() {
  const prevent = (event: Event) => event.preventDefault();
  document.addEventListener('selectstart', prevent);
  // Reaches the document even if the captured element is removed.
  const stop = () => document.removeEventListener('selectstart', prevent);
  document.addEventListener('lostpointercapture', stop, { once: true });
}

export function useImageSlider(position: number, onChange: (position: number) => void, onBlur: () => void) {
  const containerRef = useRef<HTMLDivElement>(null);
  const isSlidingRef = useRef(false);
  const start = useRef<{ x: number; y: number }>(undefined);
  const moveTo = (next: number) => onChange(heroImageValueUtil.toMobileZonePercentage(Math.round(next)));

  function slide({ type, clientX, clientY }: PointerEvent) {
    const box = containerRef.current?.getBoundingClientRect();
    if (!start.current || !box?.width) return;
    // Vertical touch movements scroll the dialog.
    const isSideways = Math.abs(clientX - start.current.x) > Math.abs(clientY - start.current.y);
    isSlidingRef.current ||= isSideways || type === 'pointerup';
    if (isSlidingRef.current) moveTo(((clientX - box.left) / box.width) * 100);
  }

  return {
    containerRef,
    isSlidingRef,
    sliderPositionPercentage: heroImageValueUtil.toMobileZonePercentage(position),
    moveTo,
    slide,
    startSliding(event: PointerEvent) {
      if (event.button !== 0) return;
      event.currentTarget.setPointerCapture(event.pointerId);
      preventSelectionWhileCaptured();
      start.current = { x: event.clientX, y: event.clientY };
      isSlidingRef.current = event.pointerType !== 'touch';
      slide(event);
    },
    stopSliding() {
      start.current = undefined;
      isSlidingRef.current = false;
      onBlur();
    },
  };
}
