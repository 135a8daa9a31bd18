/** How a carousel looks and moves. */
export interface CarouselOptions {
  previousLabel: string;
  nextLabel: string;
  showArrows?: boolean;
  showDots?: boolean;
  /** Only the dots near the current one are shown. */
  dynamicDots?: boolean;
  /** After the last slide comes the first. */
  loop?: boolean;
  effect?: 'slide' | 'fade' | 'coverflow';
  /** Milliseconds between automatic advances; there are none without it, or under "reduced motion". */
  autoplayDelay?: number;
  /** Once the focus was inside, it never advances by itself again. Otherwise it waits while a keyboard's focus is there. */
  stopsAtFocus?: boolean;
  /** The text that screen readers get for a slide; `position` starts at 1. */
  describePosition?(position: number, count: number): string;
  /** Called for the first slide, too. */
  onChange?(index: number): void;
  onDrag?(isDragging: boolean): void;
}
