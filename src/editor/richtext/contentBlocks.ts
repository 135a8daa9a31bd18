/**
 * All that the rich-text editor knows about content blocks, the custom elements in posts and pages. Blocks that are
 * not in the registry are kept as they were stored (see `plugins/storedMarkup`).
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
import { parseInert } from '~/ui/util/inertHtml';
import { installWidgetSettings } from '../widget-settings';

type Bookmark = ReturnType<Editor['selection']['getBookmark']>;

export const MENTION_BLOCK = 'mention-block';

const getEditorBlocks = () => blockRegistry.getBlocks();

/**
 * In content with a frame, undo builds its elements in the app's own window. Blocks then have that window's classes,
 * and the editor can no longer select them.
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
    // A bookmark counts the helper lines, which in content with a frame are back only after the event.
    await null;
    editor.selection.moveToBookmark(bookmark);
  }
  const { startContainer } = editor.selection.getRng();
  await whenBlocksRendered(editor.getBody());
  // A restored block renders again, which replaces the text that the caret is in.
  if (!editor.removed && !startContainer.isConnected) editor.selection.moveToBookmark(bookmark);
}

/** Defines the blocks in the editor's frame, before it gets any content. */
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
      logger.error('The editor shows no content blocks.', error);
    }
  });
}

/** Without names that are no valid tags, which an external block may have. */
export const getBlockSelector = () =>
  getEditorBlocks()
    .map(({ name }) => name)
    .filter(name => /^[a-z][\w-]*$/.test(name))
    .join(',');

/** The editor's `custom_elements` setting; a tilde marks an inline element. */
export const getCustomElementsSetting = () => mainRegistry.editorCustomElementsDefinition();

/** The blocks' part of the editor's `extended_valid_elements` setting. */
export const getValidBlocksSetting = () => mainRegistry.editorValidElementsDefinition();

export function preventContentBlockEditing(root: Element) {
  for (const block of root.querySelectorAll(getBlockSelector()))
    block.classList.add(editorMarkup.nonEditable);
}

/** In a copy of the content: removes what the blocks rendered inside themselves, inner blocks first. */
export function unmountContentBlocks(root: Element) {
  [...root.querySelectorAll(getBlockSelector())].reverse().forEach(restoreStoredForm);
}

/** Whether two states of the content differ at most in how far their blocks have rendered. */
export function hasSameStoredForm(html: string, other: string): boolean {
  // It runs at the first key of each typing run, and parsing a long article takes several frames.
  if (!getEditorBlocks().some(({ name }) => html.includes(`<${name}`))) return false;
  const [first, second] = [html, other].map(parseInert);
  for (const root of [first, second]) unmountContentBlocks(root);
  return first.isEqualNode(second);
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
