/** How a carousel looks and moves. */
export interface CarouselOptions {
  previousLabel: string;
  nextLabel: string;
  showArrows?: boolean;
  showDots?: boolean;
  /** Shows only the dots near the current one. */
  dynamicDots?: boolean;
  /** Continues with the first slide after the last. */
  loop?: boolean;
  effect?: 'slide' | 'fade' | 'coverflow';
  /** In ms. Without it, or with "reduced motion", there is no automatic advance. */
  autoplayDelay?: number;
  /**
   * Stops the automatic advance for good once the carousel has had the focus. Otherwise it only pauses while it has
   * keyboard focus.
   */
  stopsAtFocus?: boolean;
  /** Returns a slide's label for screen readers; `position` starts at 1. */
  describePosition?(position: number, count: number): string;
  /** Also called for the first slide. */
  onChange?(index: number): void;
  onDrag?(isDragging: boolean): void;
}
