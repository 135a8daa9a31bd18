/** Finds non-editable blocks in the editor's content, and the editable regions inside them. */
import { editorMarkup } from '~/content/editorMarkup';
import { REGION_SELECTOR } from './constants';

export const getRegion = (node: Element | null | undefined) =>
  node?.closest<HTMLElement>(REGION_SELECTOR) ?? null;

export const isBlock = (node: Element | null | undefined) =>
  node?.getAttribute('contenteditable') === 'false';

export const isNestedEditable = (node: Element | null | undefined) =>
  node?.getAttribute('contenteditable') === 'true' && node.tagName !== 'BODY';

/** Returns the block that contains the node, unless the node is in one of the block's editable regions. */
export function getBlock(node: Element | null | undefined): HTMLElement | null {
  const region = getRegion(node);
  return isBlock(region) ? region : null;
}

/** Excludes elements that exist only in the editor. */
export const getContentChildren = (parent: Element) =>
  [...parent.children].filter(child => !child.hasAttribute(editorMarkup.bogusAttribute));

/** `instanceof` fails for nodes of the editor's frame, whose window has its own classes. */
export const isElement = (node: Node | null | undefined): node is HTMLElement =>
  node?.nodeType === Node.ELEMENT_NODE;
