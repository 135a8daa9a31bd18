/**
 * To insert a block into a paragraph, the editor parses and rebuilds the whole top-level element around the caret.
 * A widget does not survive that: the allow-list takes away its editable regions. So inside a region only the
 * paragraph is rebuilt, as it is in the body.
 */
import type { Editor } from 'hugerte';
import { getRegion, isElement, isNestedEditable } from '../regions';

/** Stands at the caret while the editor inserts. */
const MARKER = '#mce_marker';

function narrowToRegionChild<Target>(target: Target): Target | Element {
  const element = target as Node;
  const marker = isElement(element) ? element.querySelector(MARKER) : null;
  const region = getRegion(marker);
  if (!region || !isNestedEditable(region) || !element.contains(region)) return target;
  return [...region.children].find(child => child.contains(marker)) ?? target;
}

export function attachRegionInsertion(editor: Editor) {
  editor.on('PreInit', () => {
    const { dom } = editor;
    const { getOuterHTML, setOuterHTML } = dom;
    dom.getOuterHTML = target => getOuterHTML(narrowToRegionChild(target));
    dom.setOuterHTML = (target, html) => setOuterHTML(narrowToRegionChild(target), html);
  });
}
