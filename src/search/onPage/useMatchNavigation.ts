/** Selects one match at a time, opens the accordion panels around it and scrolls to it. */
import { useEffect, useRef, useState } from 'react';
import { revealAccordionMatch } from '~/content/blocks/accordion/revealAccordionMatch';
import { scrollToElement } from '~/ui/util/ui/scrolling';

/** The time (ms) that accordion panels need to open. */
const SCROLL_DELAY = 200;

export function useMatchNavigation(marks: HTMLElement[]) {
  const [selection, setSelection] = useState({ marks, position: 0 });
  const position = selection.marks === marks ? selection.position : 0;
  const selected = marks.at(position);
  const previous = useRef<HTMLElement>(undefined);

  useEffect(() => {
    if (!selected) return;
    selected.classList.add('selected');
    revealAccordionMatch(selected, previous.current);
    previous.current = selected;
    const timer = setTimeout(() => void scrollToElement(selected, window.innerHeight / 2), SCROLL_DELAY);
    return () => {
      clearTimeout(timer);
      selected.classList.remove('selected');
    };
  }, [selected]);

  const step = (by: number) => {
    if (marks.length) setSelection({ marks, position: (marks.length + position + by) % marks.length });
  };
  return { position, selectNext: () => step(1), selectPrevious: () => step(-1) };
}
