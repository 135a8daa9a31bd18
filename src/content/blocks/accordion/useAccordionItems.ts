/**
 * State of an accordion's panels. Heights are set in pixels during the transition, because "auto" cannot be animated.
 */
import { useEffect, useRef, useState } from 'react';

/**
 * An open panel at rest has the height "auto" and a closed one 0. A height in pixels belongs to a
 * transition.
 */
export interface PanelState {
  expanded: boolean;
  height: number | 'auto';
}

export const initialPanelStates = (panels: unknown[], expandFirst = false): PanelState[] =>
  panels.map((_, index) =>
    expandFirst && index === 0 ? { expanded: true, height: 'auto' } : { expanded: false, height: 0 },
  );

/**
 * Collapsed already, but still at the height it had when it was open.
 */
const isClosing = ({ expanded, height }: PanelState) => !expanded && height !== 0;

export function useAccordionItems(initial: PanelState[], areIndependent: boolean) {
  const [states, setStates] = useState(initial);
  const contents = useRef<(HTMLElement | null)[]>([]);
  // The scroll height covers the whole content even while the element's height is 0.
  const measure = (index: number) => contents.current[index]?.scrollHeight ?? 0;

  // Closing takes two steps: toggleItem sets the measured height, such as 240, and the next frame
  // sets 0. Going straight from "auto" to 0 would skip the animation.
  useEffect(() => {
    if (!states.some(isClosing)) return;
    const frame = requestAnimationFrame(() =>
      setStates(current => current.map(state => (isClosing(state) ? { expanded: false, height: 0 } : state))),
    );
    // Cancels the pending frame if the states change again or the accordion is removed.
    return () => cancelAnimationFrame(frame);
  }, [states]);

  // Flips the clicked panel and, unless panels are independent, every other open one. Closed
  // panels keep their state object.
  const toggleItem = (toggled: number) =>
    setStates(current =>
      current.map((state, index) =>
        index === toggled || (state.expanded && !areIndependent)
          ? { expanded: !state.expanded, height: measure(index) }
          : state,
      ),
    );

  /** "auto" lets an open panel follow changes of its content. */
  const finishTransition = (finished: number) =>
    setStates(current =>
      current.map((state, index) =>
        index === finished && state.expanded ? { expanded: true, height: 'auto' } : state,
      ),
    );

  return { states, contents, toggleItem, finishTransition };
}
