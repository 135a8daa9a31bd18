/** Follows a drag across the slider's container, by mouse or touch. Positions are whole percentages. */
import { type PointerEvent, useRef } from 'react';
import { heroImageValueUtil } from '~/content/widgets/heroImage/heroImageValueUtil';

export function useImageSlider(position: number, onChange: (position: number) => void, onBlur: () => void) {
  const containerRef = useRef<HTMLDivElement>(null);
  const isSlidingRef = useRef(false);
  const moveTo = (next: number) => onChange(heroImageValueUtil.toMobileZonePercentage(Math.round(next)));

  function slide({ clientX }: PointerEvent) {
    const box = containerRef.current?.getBoundingClientRect();
    if (isSlidingRef.current && box?.width) moveTo(((clientX - box.left) / box.width) * 100);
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
      isSlidingRef.current = true;
      slide(event);
    },
    stopSliding() {
      isSlidingRef.current = false;
      onBlur();
    },
  };
}
