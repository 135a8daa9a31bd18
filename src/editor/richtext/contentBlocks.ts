/**
 * All that the rich-text editor knows about content blocks, the custom elements in posts and pages. Blocks that are
 * not listed here are kept as they were stored (see `plugins/storedMarkup`).
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';

interface EditorBlock {
  name: string;
  attributes: string[];
  blockLevel?: string;
}

export const MENTION_BLOCK = 'mention-block';

export const getEditorBlocks = (): EditorBlock[] => [
  { name: MENTION_BLOCK, attributes: ['user-id', 'label'], blockLevel: 'inline' },
];

export const getBlockSelector = () =>
  getEditorBlocks()
    .map(({ name }) => name)
    .join(',');

/** The editor's `custom_elements` setting; a tilde marks an inline element. */
export const getCustomElementsSetting = () =>
  getEditorBlocks()
    .map(({ name, blockLevel }) => (blockLevel === 'inline' ? `~${name}` : name))
    .join(',');

/** The blocks' part of the editor's `extended_valid_elements` setting. */
export const getValidBlocksSetting = () =>
  getEditorBlocks()
    .map(({ name, attributes }) => `${name}[${attributes.join('|')}]`)
    .join(',');

export function preventContentBlockEditing(root: Element) {
  for (const block of root.querySelectorAll(getBlockSelector()))
    block.classList.add(editorMarkup.nonEditable);
}

/** Lets every block remove what it rendered inside itself, inner blocks first. */
export function unmountContentBlocks(root: Element) {
  const blocks = root.querySelectorAll<Element & { unmount?(): void }>(getBlockSelector());
  for (const block of [...blocks].reverse()) block.unmount?.();
}

/** A block that the frame does not define never renders. */
export const getDefinedBlockNames = (editor: Editor) =>
  getEditorBlocks()
    .map(({ name }) => name)
    .filter(name => editor.getWin().customElements.get(name));

/** A rendered widget no longer names its source this way. */
const storedWidget = /<div\s[^<>]*data-widget-src="internal:\/\//;

export function isStillRendering(html: string, blockNames: string[]): boolean {
  if (storedWidget.test(html) || editorMarkup.loadingPattern.test(html)) return true;
  const unconnected = (name: string) =>
    new RegExp(`<${name}(?=[\\s>])(?![^>]*\\sclass="[^"]*\\b${editorMarkup.connected}\\b)`);
  return blockNames.some(name => unconnected(name).test(html));
}
