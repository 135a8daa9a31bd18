/** Pointer behaviour: clicks into table cells and blocks, drag and drop of blocks, and keyboard focus on iOS. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { App } from '~/foundation/app/App';
import { FILLER_LINE_BREAK, MENU_BUTTON_SELECTOR } from '../constants';
import { editContent } from '../editContent';
import { getField } from '../editorOptions';
import { moveCaretAfter } from '../moveCaretAfter';
import { getBlock, getContentChildren, isBlock } from '../regions';
import { swallow } from './swallow';

function attachClickRules(editor: Editor) {
  editor.on('click', event => {
    const target = event.target as Element;
    if (target.matches('td, th') && !target.hasChildNodes()) editor.selection.setCursorLocation(target, 0);

    const node = editor.selection.getNode();
    const isInnerBlock = isBlock(node) && node.parentElement?.closest(editorMarkup.nestedEditablesSelector);
    const isControl =
      node.closest('[data-helper-paragraph]') || target.closest('.content-block-context-menu');
    if (isInnerBlock && !isControl) event.stopImmediatePropagation();
  });
}

/** The editor would ignore taps on a block's menu, and after a click take the focus back from the opened dialog. */
function leaveMenusAlone(editor: Editor) {
  const keepFromEditor = (event: Pick<Event, 'target' | 'stopImmediatePropagation'>) => {
    if ((event.target as Element).closest?.(MENU_BUTTON_SELECTOR)) event.stopImmediatePropagation();
  };
  editor.on('click', keepFromEditor);
  editor.on('PreInit', () => editor.getDoc().addEventListener('touchend', keepFromEditor, true));
}

/** On phones there are no helper lines, and on-screen keyboards cannot type at the editor's caret next to a block. */
function openLineBelowLastBlock(editor: Editor) {
  editor.on('click', event => {
    const last = getContentChildren(editor.getBody()).at(-1);
    if (!last || editor.readonly || !(isBlock(last) || last.matches('table, hr'))) return;
    if (event.clientY <= last.getBoundingClientRect().bottom) return;
    swallow(event);
    editor.focus();
    editor.undoManager.transact(() => moveCaretAfter(editor, last));
    editor.nodeChanged();
  });
}

function attachDropRules(editor: Editor) {
  editor.on('drop', event => {
    const dragged = editor.selection.getNode();
    if (App.browser === 'chrome' && dragged.tagName === 'IMG' && dragged === event.target)
      return swallow(event);
    if (!isBlock(dragged) || event.dataTransfer?.files.length) return;
    const block = getBlock(editor.getDoc().elementFromPoint(event.clientX, event.clientY));
    if (block && !block.hasAttribute(editorMarkup.bogusAttribute)) swallow(event);
  });
}

/** Safari would insert a link to the picture instead of moving it. */
function moveDraggedPictures(editor: Editor) {
  let dragged: Element | undefined;
  editor.on('dragstart', ({ target }) => {
    const element = target as Element;
    dragged = element.matches?.('img') && !getBlock(element) ? element : undefined;
  });
  editor.on('dragend', () => {
    dragged = undefined;
  });
  editor.on('drop', event => {
    const picture = dragged;
    const origin = picture?.parentElement;
    if (!origin) return;
    swallow(event);
    const target = editor.getDoc().elementFromPoint(event.clientX, event.clientY);
    if (target === picture || getBlock(target)) return;
    editContent(getField(editor), () => {
      editor.selection.placeCaretAt(event.clientX, event.clientY);
      editor.selection.getRng().insertNode(picture);
      if (!origin.hasChildNodes()) editor.dom.setHTML(origin, FILLER_LINE_BREAK);
      editor.selection.select(picture);
    });
  });
}

/** iOS stops sending key events to a frame that is touched while it has the focus. */
function keepFocusOnIOS(editor: Editor) {
  editor.on('init', () => {
    for (const type of ['keydown', 'touchstart', 'touchend'])
      editor.getDoc().addEventListener(type, () => editor.getWin().focus());
  });
}

export function attachPointerRules(editor: Editor) {
  leaveMenusAlone(editor);
  attachClickRules(editor);
  attachDropRules(editor);
  if (App.browser === 'safari') moveDraggedPictures(editor);
  if (App.isMobile) openLineBelowLastBlock(editor);
  if (App.isMobile && App.isIOS) keepFocusOnIOS(editor);
}
