/** An image with a draggable vertical line, which marks the part that stays visible on narrow screens. */
import type { CSSProperties, KeyboardEvent } from 'react';
import { styled, useTheme } from 'styled-components';
import { ErrorLine } from '../fields/FieldErrorMessage';
import { useField } from '../form/useField';
import { useFieldLabel } from '../layout/ConfigFormRow';
import { FieldComponentWrapper } from '../layout/frame';
import { HERO_ASPECT_RATIO } from './HeroImageConfigValues';
import { useImageSlider } from './useImageSlider';

/**
 * All properties are optional, so the slider also works without a form; `ImageSliderField`
 * connects it to one.
 */
interface ImageSliderProps {
  backgroundImageUrl?: string;
  overlayColor?: string;
  overlayOpacity?: number;
  value?: number;
  /**
   * Used whenever `value` is undefined, not only for the first render.
   */
  initialValue?: number;
  onChange?(value: number): void;
  onBlur?(): void;
  /** Both in pixels. */
  sliderHandleSize?: number;
  sliderLineWidth?: number;
  /** Used if the theme has no background colour. */
  sliderColor?: string;
}

/**
 * Steps in percentage points. Home and End are as large as the whole range: from 30 they request
 * -70 and 130, so keeping the result between 0 and 100 is left to `moveTo`.
 */
const keySteps: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
  PageDown: -10,
  PageUp: 10,
  Home: -100,
  End: 100,
};

export function ImageSlider({
  backgroundImageUrl,
  overlayColor,
  overlayOpacity,
  initialValue = 50,
  value = initialValue,
  onChange = () => {},
  onBlur = () => {},
  sliderHandleSize = 40,
  sliderLineWidth = 2,
  sliderColor = '#00a4fd',
}: ImageSliderProps) {
  // `onBlur` goes to the hook and is not attached to the container as a focus handler.
  const slider = useImageSlider(value, onChange, onBlur);
  const position = slider.sliderPositionPercentage;
  // Custom properties are inherited by the shading, the line and the handle, so dragging changes a
  // single inline style and styled-components need not create a class for every position. An empty
  // theme colour falls back to `sliderColor` as well.
  const variables = {
    '--position': `${position}%`,
    '--handle-size': `${sliderHandleSize}px`,
    '--line-width': `${sliderLineWidth}px`,
    '--slider-color': useTheme().bgColor || sliderColor,
  } as CSSProperties;

  const onKeyDown = (event: KeyboardEvent) => {
    const step = keySteps[event.key];
    // No step is 0, so this skips only keys without an entry. They keep their default action, for
    // example Tab, while the handled keys no longer scroll the page.
    if (!step) return;
    event.preventDefault();
    slider.moveTo(position + step);
  };

  // The last position is applied on pointer up. Sliding ends with the loss of the pointer capture,
  // which browsers report after a release and also after a cancelled gesture, so both take the
  // same path.
  return (
    <Container
      ref={slider.containerRef}
      style={variables}
      role="slider"
      tabIndex={0}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={position}
      {...useFieldLabel()}
      onKeyDown={onKeyDown}
      onPointerDown={slider.startSliding}
      onPointerMove={slider.slide}
      onPointerUp={slider.slide}
      onLostPointerCapture={slider.stopSliding}
    >
      <img src={backgroundImageUrl} alt="" draggable={false} />
      <Layer style={{ backgroundColor: overlayColor, opacity: overlayOpacity }} />
      <Shading />
      <Slider>
        <Handle />
      </Slider>
    </Container>
  );
}

/**
 * The form's value and callbacks come after the spread and win over passed ones. `setTouched` is
 * wrapped so that no argument can reach its `isTouched` parameter; touching the field is what lets
 * its error appear before a submit.
 */
export function ImageSliderField({ name, ...props }: ImageSliderProps & { name: string }) {
  const field = useField<number>(name);
  return (
    <FieldComponentWrapper>
      <ImageSlider
        {...props}
        value={field.value}
        onChange={field.setValue}
        onBlur={() => field.setTouched()}
      />
      <ErrorLine {...field} />
    </FieldComponentWrapper>
  );
}

/**
 * `pan-y` leaves vertical swipes to the browser, so the page can still be scrolled from the image,
 * while horizontal ones reach the pointer handlers. `overflow` cuts off the shading, which is
 * wider than the image.
 */
const Container = styled.div`
  position: relative;
  overflow: hidden;
  border-radius: 5px;
  background: var(--hover);
  cursor: ew-resize;
  touch-action: pan-y;
  -webkit-user-select: none; /* Safari */
  user-select: none;

  img {
    display: block;
    width: 100%;
    /* Reserves the space while the image is loading. */
    aspect-ratio: auto ${HERO_ASPECT_RATIO};
  }
`;

const Layer = styled.div`
  position: absolute;
  inset: 0;
`;

/**
 * Twice as wide as the image, so that its transparent centre can follow the line. At position 30
 * it reaches from -70% to 130%, whose middle is 30%, and it gets darker towards both sides.
 */
const Shading = styled(Layer)`
  left: calc(var(--position) - 100%);
  width: 200%;
  background: linear-gradient(to right, black, transparent, black);
  opacity: 0;
  transition: opacity var(--motion);

  :is(:active, :focus-visible) > & {
    opacity: 1;
  }

  @media (hover: hover) {
    :hover > & {
      opacity: 1;
    }
  }
`;

/**
 * Moved left by half the handle so that its centre is at the position: with a 40px handle at 50%,
 * it starts 20px before the middle. The two pseudo-elements share the height left above and below
 * the handle and form the line.
 */
const Slider = styled(Layer)`
  left: calc(var(--position) - var(--handle-size) / 2);
  display: flex;
  flex-direction: column;
  align-items: center;
  width: var(--handle-size);

  &::before,
  &::after {
    flex: 1;
    width: var(--line-width);
    background: var(--slider-color);
    /* Makes the handle visible on an image of the same colour. */
    box-shadow: 0 0 0 1px var(--card);
    content: '';
  }
`;

/**
 * The pseudo-elements are arrows made of borders, scaled with the handle: at 40px each is 6px wide
 * and 12px high, with a gap of 8px between them. The `z-index` keeps the outline of the line from
 * covering the handle.
 */
const Handle = styled.div`
  z-index: 1;
  display: flex;
  align-items: center;
  justify-content: center;
  gap: calc(var(--handle-size) * 0.2);
  width: var(--handle-size);
  height: var(--handle-size);
  border: var(--line-width) solid var(--slider-color);
  border-radius: 50%;
  background: var(--card);

  &::before,
  &::after {
    border-block: calc(var(--handle-size) * 0.15) solid transparent;
    content: '';
  }

  &::before {
    border-right: calc(var(--handle-size) * 0.15) solid var(--slider-color);
  }

  &::after {
    border-left: calc(var(--handle-size) * 0.15) solid var(--slider-color);
  }
`;
