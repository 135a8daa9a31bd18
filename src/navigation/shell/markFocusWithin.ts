/** Adds a class to all ancestors of the focused element. Style sheets depend on it. */
const className = 'ally-focus-within';
let marked: Element[] = [];

function mark(focused: EventTarget | null) {
  for (const element of marked) element.classList.remove(className);
  marked = [];
  // Skips elements that always have the class.
  for (let element = focused as Element | null; element; element = element.parentElement)
    if (!element.classList.contains(className)) marked.push(element);
  for (const element of marked) element.classList.add(className);
}

let isWatching = false;

export function markFocusWithin() {
  if (isWatching) return;
  isWatching = true;
  document.addEventListener('focusin', ({ target }) => mark(target));
  document.addEventListener('focusout', ({ relatedTarget }) => relatedTarget || mark(null));
  mark(document.activeElement === document.body ? null : document.activeElement);
}
