/**
 * Keyboard control of selected widgets and blocks: Tab enters the menu, Up and Down select the neighbours, and Alt+Up
 * and Alt+Down move the block.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { MENU_BUTTON_SELECTOR } from '../../constants';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { moveCaretToEdge } from '../../moveCaretAfter';
import { getBlock, getContentChildren, isBlock, isNestedEditable } from '../../regions';
import { swallow } from '../../rules/swallow';
import { selectBlock } from './insertBlock';

const steps: Partial<Record<string, number>> = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 };

/** Excludes the buttons of nested widgets. */
const getButtons = (block: Element) =>
  [...block.querySelectorAll<HTMLElement>(MENU_BUTTON_SELECTOR)].filter(
    button => getBlock(button) === block && button.offsetParent,
  );

/** Browsers cannot place the caret in a region that starts with a block. */
function enterRegion(editor: Editor, region: HTMLElement) {
  region.focus();
  moveCaretToEdge(editor, region, true);
  editor.nodeChanged();
}

/** Focuses the next button of the menu, and after the last one the block's own text. Returns whether there was any. */
function focusNext(editor: Editor, block: Element, button?: HTMLElement): boolean {
  const region = block.querySelector<HTMLElement>('[contenteditable="true"]');
  if (button) button.focus();
  else if (region) enterRegion(editor, region);
  return !!(button ?? region);
}

/** Returns whether the key was handled. */
function onMenuKey(editor: Editor, { key, shiftKey, altKey }: KeyboardEvent, button: HTMLElement): boolean {
  const block = getBlock(button);
  if (!block || key === 'Shift') return false;
  const buttons = getButtons(block);
  const index = buttons.indexOf(button);
  const step = !altKey && steps[key];
  if (key === 'Tab' && !shiftKey) return focusNext(editor, block, buttons[index + 1]);
  if (key === 'Tab' && index > 0) buttons[index - 1].focus();
  else if (step) buttons.at((index + step) % buttons.length)?.focus();
  else if (key === 'Enter' || key === ' ') button.click();
  else {
    selectBlock(editor, block);
    return key === 'Tab' || key === 'Escape';
  }
  return true;
}

/** Moves the block past its neighbour or, at the end of a column, out of the section. */
function moveBlock(editor: Editor, block: Element, isUp: boolean) {
  const parent = block.parentElement ?? editor.getBody();
  const siblings = getContentChildren(parent);
  const passed =
    siblings[siblings.indexOf(block) + (isUp ? -1 : 1)] ?? parent.closest('[contenteditable="false"]');
  if (!passed) return;
  editContent(getField(editor), () => {
    passed[isUp ? 'before' : 'after'](block);
    editor.selection.select(block);
  });
}

/**
 * The editor's own handling of Up and Down stops at helper lines. Returns whether there was a block in that direction.
 */
function selectAdjacentBlock(editor: Editor, from: Element, isUp: boolean): boolean {
  const direction = isUp ? 'previousElementSibling' : 'nextElementSibling';
  let next = from[direction];
  while (next?.hasAttribute(editorMarkup.bogusAttribute)) next = next[direction];
  if (!next || !isBlock(next) || !editor.dom.isBlock(next)) return false;
  selectBlock(editor, next);
  next.scrollIntoView({ block: 'nearest' });
  return true;
}

/** Returns whether the key was handled. */
function onBlockKey(editor: Editor, { key, shiftKey, altKey }: KeyboardEvent): boolean {
  const block = editor.selection.getNode();
  const isVertical = key === 'ArrowUp' || key === 'ArrowDown';
  if (isVertical && !shiftKey && !altKey && (isBlock(block) || block.matches('p[data-mce-caret]')))
    return selectAdjacentBlock(editor, block, key === 'ArrowUp');
  if (shiftKey || getBlock(block) !== block || block.hasAttribute(editorMarkup.bogusAttribute)) return false;
  if (altKey && isVertical && editor.dom.isBlock(block)) {
    moveBlock(editor, block, key === 'ArrowUp');
    return true;
  }
  return key === 'Tab' && focusNext(editor, block, getButtons(block)[0]);
}

/** In the capture phase, because the editor would apply every key to the selection. */
export function bindWidgetKeys(editor: Editor) {
  editor.getDoc().addEventListener(
    'keydown',
    event => {
      if (editor.mode.isReadOnly()) return;
      const button = (event.target as Element).closest<HTMLElement>(MENU_BUTTON_SELECTOR);
      if (button ? onMenuKey(editor, event, button) : onBlockKey(editor, event)) swallow(event);
    },
    true,
  );
  editor.on('keyup', ({ key, target }) => {
    const isEntered = key === 'Tab' && isNestedEditable(target);
    if (isEntered && !target.contains(editor.selection.getNode())) enterRegion(editor, target);
  });
}
