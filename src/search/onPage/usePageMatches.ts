/** Counts a term's matches in a page, and optionally highlights them. Updates when the page's content changes. */
import { useEffect, useRef, useState } from 'react';
import { countMatches, type Highlights, markMatches, onPageSearchClassNames } from './matches';

const RECOUNT_DELAY = 100;
/**
 * One shared array, so that resetting marks that are already empty sets the same value and causes
 * no new render.
 */
const NO_MARKS: HTMLElement[] = [];

export function usePageMatches(root: HTMLElement | null, term: string) {
  const [count, setCount] = useState(0);
  const [marks, setMarks] = useState(NO_MARKS);
  const highlights = useRef<Highlights>(undefined);

  useEffect(() => {
    if (!root || !term) return;
    const reset = () => {
      highlights.current?.remove();
      highlights.current = undefined;
      setMarks(NO_MARKS);
    };
    let timer: ReturnType<typeof setTimeout> | undefined;
    const recount = () => {
      timer = undefined;
      // Highlighting changes the child lists itself and so triggers the observer. While all marks
      // are still in the document there is nothing to redo; without this check the highlights
      // would vanish after 100 ms.
      if (highlights.current?.marks.every(mark => mark.isConnected)) return;
      reset();
      setCount(countMatches(root, term));
    };
    const observer = new MutationObserver(() => {
      // The first change starts the timer and later ones join it, so steady changes cannot put off
      // the recount.
      timer ??= setTimeout(recount, RECOUNT_DELAY);
    });
    observer.observe(root, { childList: true, subtree: true });
    recount();
    // Disconnects first, so that taking out the marks is not observed as another change.
    return () => {
      observer.disconnect();
      clearTimeout(timer);
      reset();
      setCount(0);
    };
  }, [root, term]);

  useEffect(() => {
    const classes = root?.closest('.page')?.classList;
    classes?.toggle(onPageSearchClassNames.page, count > 0);
    return () => classes?.remove(onPageSearchClassNames.page);
  }, [root, count]);

  const showMatches = () => {
    // A second call does nothing until a reset clears the ref, otherwise it would put marks inside
    // marks.
    if (!root || highlights.current) return;
    highlights.current = markMatches(root, term);
    setMarks(highlights.current.marks);
  };

  return { count, marks, showMatches };
}
