/** Finds a term in the text of a page, highlights it, and removes the highlights again. */
import { regExpEscape } from '~/ui/util/text/strings';

export const onPageSearchClassNames = { page: 'with-on-page-search', match: 'on-page-search-match' } as const;

export const ON_PAGE_SEARCH_IGNORE_SELECTOR = 'news-slider-block, .news-stage-widget, .navigation-widget';

/** Elements whose text is not visible page text. */
const NOT_TEXT = 'style, script, textarea, select, svg';

/** A regular expression, since lower-casing could change a text's length, and with it the positions. */
const toPattern = (term: string) => new RegExp(`(${regExpEscape(term)})`, 'gi');

export function findMatchingTextNodes(root: Element, term: string): Text[] {
  if (!term) return [];
  const pattern = toPattern(term);
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT, node => {
    if (node instanceof Element) {
      // Pages hide some parts on phones. Closed accordion panels are only invisible, and open for their matches.
      const isHidden =
        node.matches(`${ON_PAGE_SEARCH_IGNORE_SELECTOR}, ${NOT_TEXT}`) ||
        getComputedStyle(node).display === 'none';
      return isHidden ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_SKIP;
    }
    return (node as Text).data.search(pattern) < 0 ? NodeFilter.FILTER_SKIP : NodeFilter.FILTER_ACCEPT;
  });
  const nodes: Text[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode as Text);
  return nodes;
}

export const countMatches = (root: Element, term: string) =>
  findMatchingTextNodes(root, term).reduce(
    (sum, { data }) => sum + (data.match(toPattern(term))?.length ?? 0),
    0,
  );

export interface Highlights {
  /** In document order. */
  marks: HTMLElement[];
  remove(): void;
}

/**
 * Keeps each text node in place with the text before the first match, and restores its whole text on removal, because
 * the components that rendered it still refer to this node.
 */
export function markMatches(root: Element, term: string): Highlights {
  const changes = findMatchingTextNodes(root, term).map(node => {
    const text = node.data;
    const [start, ...pieces] = text.split(toPattern(term));
    const added = pieces.map((piece, index) => (index % 2 ? new Text(piece) : createMark(piece)));
    node.data = start;
    node.after(...added);
    return { node, text, start, added };
  });
  return {
    marks: changes.flatMap(({ added }) => added.filter(piece => piece instanceof HTMLElement)),
    remove() {
      for (const { node, text, start, added } of changes) {
        for (const piece of added) piece.remove();
        if (node.data === start) node.data = text;
      }
    },
  };
}

function createMark(text: string): HTMLElement {
  const mark = document.createElement('mark');
  mark.className = onPageSearchClassNames.match;
  mark.textContent = text;
  return mark;
}
