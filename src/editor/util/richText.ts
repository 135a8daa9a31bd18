/** Helpers for the embedded rich-text editor: scrolling, bookmarks, undo levels and content blocks. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { isAdminPanel } from '~/foundation/server/session/frontEnd';
import { scrollToPosition } from '~/ui/util/ui/scrolling';
import { BOOKMARK_SELECTOR } from '../richtext/constants';
import { getContentBlocksState, getField } from '../richtext/editorOptions';

/** In px. Minimum distance of a node from the toolbar and the end of the viewport. */
const MARGIN = 100;

export const computeToolbarHeight = () =>
  document.querySelector<HTMLElement>('.tox-editor-header')?.offsetHeight ?? 0;

export function scrollToSelection(editor: Editor | null | undefined, alignTop = false) {
  if (editor?.selection) scrollToNode(editor.iframeElement, editor.selection.getNode(), alignTop);
}

/** The caret next to a block is a separate element. Returns the block, which must be visible. */
function resolveCaret(node: Element): Element | null {
  const side = node.getAttribute('data-mce-caret');
  if (!side) return node;
  return side === 'before' ? node.nextElementSibling : node.previousElementSibling;
}

/** Returns undefined if the node is visible, or as tall as the viewport. */
function getScrollTarget(
  frame: Element | null | undefined,
  node: Element | null | undefined,
  alignTop = false,
) {
  const scroller = isAdminPanel() ? window : document.querySelector('.editor-dialog');
  const target = node && resolveCaret(node);
  const viewport = window.innerHeight;
  if (!frame || !scroller || !viewport || !target || target === target.ownerDocument.body) return undefined;

  const toolbar = computeToolbarHeight();
  const frameTop = frame.getBoundingClientRect().top;
  const box = target.getBoundingClientRect();
  const [top, bottom] = [frameTop + box.top, frameTop + box.bottom];
  const isAbove = top < toolbar;
  const isBelow = bottom > viewport;
  if (isAbove === isBelow) return undefined;

  const position = scroller instanceof Element ? scroller.scrollTop : scroller.scrollY;
  const down = bottom - viewport + MARGIN;
  const up = top - toolbar - MARGIN;
  const wayDown = alignTop ? up : Math.max(0, Math.min(down, up));
  return { scroller, position: position + (isAbove ? Math.min(0, Math.max(down, up)) : wayDown) };
}

export function scrollToNode(...parameters: Parameters<typeof getScrollTarget>) {
  const target = getScrollTarget(...parameters);
  if (target) scrollToPosition(target.scroller, target.position);
}

/** In ms. The browser reports a new selection asynchronously. */
const SELECTION_DELAY = 100;
const scrolledAway = new WeakSet<Editor>();

/** Whether the editor is changed by an upload, while the user reads elsewhere. */
export const isScrolledAway = (editor: Editor) => scrolledAway.has(editor);

/** Call it before a change that the user has not just made, so that the editor does not scroll back to the caret. */
export function keepScrollPosition(editor: Editor) {
  if (!getScrollTarget(editor.iframeElement, editor.selection.getNode())) return;
  scrolledAway.add(editor);
  setTimeout(() => scrolledAway.delete(editor), SELECTION_DELAY);
}

/** Creates a bookmark of the selection whose markers are excluded from the stored content. */
export function createBookmark(editor: Editor) {
  const bookmark = editor.selection.getBookmark();
  if (!('id' in bookmark)) return bookmark;
  for (const marker of editor.getDoc().querySelectorAll(BOOKMARK_SELECTOR))
    if (marker.id.startsWith(bookmark.id)) marker.setAttribute(editorMarkup.bogusAttribute, 'all');
  return bookmark;
}

interface UndoLevel {
  type?: string;
  content?: string;
  fragments?: string[] | null;
}

export const getUndoLevelContent = (level?: UndoLevel | null): string =>
  (level?.type === 'fragmented' ? level.fragments?.join('') : level?.content) ?? '';

/** Counts the content blocks that are currently rendering. Until all have finished, blocks add no undo levels. */
export function updateContentBlocksRenderingCounter(step: number, editor?: Editor | null) {
  if (!editor) return;
  const state = getContentBlocksState(editor);
  state.renderingCounter = Math.max(0, state.renderingCounter + Math.sign(step));
}

/** Inside an editor, the user has to confirm. */
export function removeElementOnConfirm(element: Element, editor?: Editor | null) {
  if (editor) getField(editor).confirmSelectionDeleteDialog(element);
  else element.remove();
}
