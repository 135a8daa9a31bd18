/** Converts lists copied from desktop word processors, which are paragraphs that start with a bullet or number. */

const getStyle = (element: Element) => element.getAttribute('style') ?? '';

/**
 * A style such as "mso-list:l0 level2 lfo1" gives level 2. Paragraphs without a level are no list
 * items.
 */
function readItem(paragraph: Element) {
  const level = /mso-list:\s*l\d+\s+level(\d)/.exec(getStyle(paragraph))?.[1];
  if (!level) return undefined;
  const marker = [...paragraph.querySelectorAll('span')].find(span =>
    /mso-list:\s*ignore/i.test(getStyle(span)),
  );
  // "1." and "a)" make a numbered list. A lone "o" is a bullet, as is a missing marker.
  return { level: Number(level), marker, tag: /\w[.)]|\d/.test(marker?.textContent ?? '') ? 'ol' : 'ul' };
}

export function convertWordLists(root: Element) {
  /** The lists that contain the last item, outermost first. */
  let open: { level: number; list: Element }[] = [];
  for (const paragraph of root.querySelectorAll('p')) {
    const item = readItem(paragraph);
    if (!item) continue;
    const { level, marker, tag } = item;
    // Other content in between ends the list, so the next item starts a new one.
    if (paragraph.previousElementSibling !== open[0]?.list) open = [];
    // Closes deeper lists, and one of the same level but the other type. After levels 1 and 2,
    // another level 1 continues the first list.
    open = open.filter(each => each.level < level || (each.level === level && each.list.localName === tag));

    const parent = open.at(-1);
    const list = parent?.level === level ? parent.list : root.ownerDocument.createElement(tag);
    if (list !== parent?.list) {
      if (parent) parent.list.lastElementChild?.append(list);
      else paragraph.before(list);
      open.push({ level, list });
    }
    // Must happen before the child nodes move, or the typed bullet would appear beside the list's
    // own.
    marker?.remove();
    list.appendChild(root.ownerDocument.createElement('li')).append(...paragraph.childNodes);
    paragraph.remove();
  }
}
