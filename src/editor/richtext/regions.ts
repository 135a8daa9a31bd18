/** Finds the non-editable blocks in the editor's content, and the editable regions inside them. */
import { editorMarkup } from '~/content/editorMarkup';
import { REGION_SELECTOR } from './constants';

export const getRegion = (node: Element | null | undefined) =>
  node?.closest<HTMLElement>(REGION_SELECTOR) ?? null;

export const isBlock = (node: Element | null | undefined) =>
  node?.getAttribute('contenteditable') === 'false';

export const isNestedEditable = (node: Element | null | undefined) =>
  node?.getAttribute('contenteditable') === 'true' && node.tagName !== 'BODY';

/** The block around the node, unless the node lies in one of its editable regions. */
export function getBlock(node: Element | null | undefined): HTMLElement | null {
  const region = getRegion(node);
  return isBlock(region) ? region : null;
}

/** Without the elements that exist only in the editor. */
export const getContentChildren = (parent: Element) =>
  [...parent.children].filter(child => !child.hasAttribute(editorMarkup.bogusAttribute));

/** `instanceof` fails for the nodes of the editor's frame, which has classes of its own. */
export const isElement = (node: Node | null | undefined): node is HTMLElement =>
  node?.nodeType === Node.ELEMENT_NODE;
