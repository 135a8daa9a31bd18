/** Turns copies of rendered blocks back into stored markup. The editor reads its content from such copies. */
import { type BlockElement, removeMarkers } from './BlockElement';

/** The copy may lie in an inert document, where it is no instance of its class. */
export function restoreStoredForm(copy: Element) {
  const block: Partial<BlockElement> | undefined = customElements.get(copy.localName)?.prototype;
  if (!block) return;
  copy.innerHTML = block.getStoredHTML?.call(copy) ?? '';
  removeMarkers(copy, copy.localName);
}
