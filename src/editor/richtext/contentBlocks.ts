/**
 * Integrates content blocks (the custom elements in posts and pages) into the rich-text editor. Blocks that are not in
 * the registry are kept as stored (see `plugins/storedMarkup`).
 */
import type { Editor } from 'hugerte';
import type { BlockWindow } from '~/content/blocks/BlockDefinition';
import { blockRegistry } from '~/content/blocks/blockCatalogue';
import mainRegistry, { ContentBlockRegistry } from '~/content/blocks/ContentBlockRegistry';
import { applyPolyfills } from '~/content/blocks/editor/applyPolyfills';
import { whenBlocksRendered } from '~/content/blocks/pendingBlocks';
import { restoreStoredForm } from '~/content/blocks/storedForm';
import { editorMarkup } from '~/content/editorMarkup';
import { logger } from '~/foundation/app/logger';
import { parseStored } from '~/ui/util/inertHtml';
import { installWidgetSettings } from '../widget-settings';

type Bookmark = ReturnType<Editor['selection']['getBookmark']>;

export const MENTION_BLOCK = 'mention-block';

const getEditorBlocks = () => blockRegistry.getBlocks();

/**
 * If the content contains a frame, undo creates its elements in the app's own window. Blocks then have that window's
 * classes, and the editor cannot select them any more.
 */
function rebuildRestoredBlocks(editor: Editor) {
  editor.on('undo redo', ({ type, level }) => {
    const blocks = [...editor.getBody().querySelectorAll(getBlockSelector())];
    const foreign = blocks.filter(block => block instanceof HTMLElement);
    for (const block of foreign)
      if (block.isConnected) block.replaceWith(editor.getDoc().importNode(block, true));
    const bookmark = type === 'undo' ? level.beforeBookmark : level.bookmark;
    if (bookmark) void restoreCaret(editor, bookmark, level.type === 'fragmented');
  });
}

async function restoreCaret(editor: Editor, bookmark: Bookmark, hasFrame: boolean) {
  if (hasFrame) {
    // The bookmark counts the helper lines, which are restored only after this event if the content contains a frame.
    await null;
    editor.selection.moveToBookmark(bookmark);
  }
  const { startContainer } = editor.selection.getRng();
  await whenBlocksRendered(editor.getBody());
  // A restored block renders again, which replaces the text that contains the caret.
  if (!editor.removed && !startContainer.isConnected) editor.selection.moveToBookmark(bookmark);
}

/** Defines the blocks in the editor's frame before its content is set. */
export function attachContentBlocks(editor: Editor) {
  installWidgetSettings();
  rebuildRestoredBlocks(editor);
  editor.on('PreInit', () => {
    try {
      mainRegistry.defineBlocks();
      const win = editor.getWin() as BlockWindow;
      applyPolyfills(win);
      const registry = new ContentBlockRegistry(win);
      registry.defineBlocks();
      editor.on('remove', () => registry.disposeBlocks());
    } catch (error) {
      logger.error('The content blocks could not be defined in the editor.', error);
    }
  });
}

/** Skips names of external blocks that are not valid tag names. */
export const getBlockSelector = () =>
  getEditorBlocks()
    .map(({ name }) => name)
    .filter(name => /^[a-z][\w-]*$/.test(name))
    .join(',');

/** Value of the editor's `custom_elements` setting; a tilde marks an inline element. */
export const getCustomElementsSetting = () => mainRegistry.editorCustomElementsDefinition();

/** The blocks' part of the editor's `extended_valid_elements` setting. */
export const getValidBlocksSetting = () => mainRegistry.editorValidElementsDefinition();

export function preventContentBlockEditing(root: Element) {
  for (const block of root.querySelectorAll(getBlockSelector()))
    block.classList.add(editorMarkup.nonEditable);
}

/** Removes the rendered content of all blocks in a copy of the editor's content, from the inside out. */
export function unmountContentBlocks(root: Element) {
  [...root.querySelectorAll(getBlockSelector())].reverse().forEach(restoreStoredForm);
}

/** Whether two states of the content are equal, apart from the rendering of their blocks. */
export function hasSameStoredForm(html: string, other: string): boolean {
  // Skip the comparison if possible: it runs at the first key of each typing run, and parsing a long article takes
  // several frames.
  if (!getEditorBlocks().some(({ name }) => html.includes(`<${name}`))) return false;
  const [first, second] = [html, other].map(parseStored);
  for (const root of [first, second]) unmountContentBlocks(root);
  return first.isEqualNode(second);
}

/** Blocks that are not defined in the frame never render. */
export const getDefinedBlockNames = (editor: Editor) =>
  getEditorBlocks()
    .map(({ name }) => name)
    .filter(name => editor.getWin().customElements.get(name));

/** Matches only widgets that have not rendered yet. */
const storedWidget = /<div\s[^<>]*data-widget-src="internal:\/\//;

export function isStillRendering(html: string, blockNames: string[]): boolean {
  if (storedWidget.test(html) || editorMarkup.loadingPattern.test(html)) return true;
  const unconnected = (name: string) =>
    new RegExp(`<${name}(?=[\\s>])(?![^>]*\\sclass="[^"]*\\b${editorMarkup.connected}\\b)`);
  return blockNames.some(name => unconnected(name).test(html));
}
