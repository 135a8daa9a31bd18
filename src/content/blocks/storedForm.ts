/** Converts copies of rendered blocks back to stored markup. The editor reads its content from such copies. */
import { setMarkup } from '~/foundation/app/markup';
import { type BlockElement, removeBlockMarkers } from './BlockElement';

/** Calls the method on the prototype, because in an inert document the copy is not an instance of its class. */
export function restoreStoredForm(copy: Element) {
  const block: Partial<BlockElement> | undefined = customElements.get(copy.localName)?.prototype;
  if (!block) return;
  setMarkup(copy, block.getStoredHTML?.call(copy) ?? '');
  removeBlockMarkers(copy, copy.localName);
}
