/** Opens the accordion panels around the selected match of the search within the page, and closes them afterwards. */
import { App } from '~/foundation/app/App';
import { accordionBlockName } from './accordionPanels';

/**
 * The div between the accordion and its panels is the card, so only a rendered accordion matches.
 */
const PANEL = `${accordionBlockName} > div > div[data-panel]`;

/** The innermost panel comes first. */
function getPanelsAround(element: Element | null | undefined): Element[] {
  const panel = element?.closest(PANEL);
  return panel ? [panel, ...getPanelsAround(panel.parentElement)] : [];
}

/**
 * The second child of a panel is its content. A match in the heading does not count, as it is
 * visible anyway.
 */
const holds = (panel: Element, match: Element) => !!panel.children[1]?.contains(match);

const isExpanded = (panel: Element) =>
  panel.firstElementChild?.firstElementChild?.getAttribute('aria-expanded') === 'true';

/**
 * The click waits until the current task has ended. On iOS it goes to the hidden button at the end
 * of the heading and bubbles up to the heading's click handler.
 */
function toggle({ firstElementChild: heading }: Element) {
  const target = App.isIOS ? heading?.lastElementChild : heading;
  setTimeout(() => (target as HTMLElement | null)?.click());
}

export function revealAccordionMatch(match: Element, previous?: Element | null) {
  for (const panel of getPanelsAround(match)) if (holds(panel, match) && !isExpanded(panel)) toggle(panel);
  if (!previous) return;
  for (const panel of getPanelsAround(previous)) {
    // The panels come from the inside out, so if this one holds the new match, all panels around
    // it do too and must stay open.
    if (holds(panel, match)) return;
    const accordion = panel.closest(accordionBlockName);
    // With auto-collapse, opening another panel of the same accordion already closes this one. A
    // second click would open it again.
    const closesItself = accordion?.getAttribute('auto-collapse') === 'true' && accordion.contains(match);
    if (holds(panel, previous) && isExpanded(panel) && !closesItself) toggle(panel);
  }
}
