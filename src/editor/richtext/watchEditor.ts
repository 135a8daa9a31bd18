/** Forwards the editor's events to the field and the app: changes, selection, focus and dialogs. */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { watchInput } from '~/foundation/runtime/userActivity';
import { injectIconFont } from '~/ui/icons/iconFont';
import { getStrDiff } from '~/ui/util/text/strings';
import { focusTrapHelpers } from '~/ui/widgets/dialog/focusTraps';
import { HotkeyRegistry } from '~/ui/widgets/dialog/HotkeyRegistry';
import { ModalCounter } from '~/ui/widgets/dialog/openDialogs';
import { getUndoLevelContent, isScrolledAway, scrollToSelection } from '../util/richText';
import { unmountContentBlocks } from './contentBlocks';
import type { RichTextField } from './RichTextField';
import { getBlock } from './regions';

const TEMPORARY_PARAGRAPH = '<p class="mceTmpParagraph">&nbsp;</p>';

/** Selecting a block changes only its selection marker, which is not an edit. */
function isEdit(editor: Editor, content: string, previous: string): boolean {
  if (content === previous) return false;
  const isInBlock = !!editor.selection.getNode().closest(`.${editorMarkup.nonEditable}`);
  const isIgnored = (run: string) =>
    run === TEMPORARY_PARAGRAPH || (isInBlock && run.replace(/\s/g, '') === 'selected');
  return !getStrDiff(content, previous).every(isIgnored);
}

function watchChanges(editor: Editor, field: RichTextField) {
  editor.on('change', ({ level, lastLevel }) => {
    if (field._initDone && isEdit(editor, getUndoLevelContent(level), getUndoLevelContent(lastLevel)))
      field._registerChange();
  });
  // "change" is fired only at the end of a typing run, but the phone's Back button must detect the text before that.
  editor.on('input', () => field._markEdited());
  editor.on('undo redo', () => field._registerChange());
  if (field.options.enableTypingUndoListener) editor.on('TypingUndo', () => field._registerChange());
}

/** The library labels a list box without its value, which hides the value from screen readers. */
function nameListBoxes() {
  for (const box of document.querySelectorAll<HTMLButtonElement>('.tox-dialog button.tox-listbox')) {
    const parts = [box.labels[0], box.querySelector('.tox-listbox__select-label')].filter(part => !!part);
    for (const [index, part] of parts.entries()) part.id = `${box.id}-name-${index}`;
    box.setAttribute('aria-labelledby', parts.map(({ id }) => id).join(' '));
  }
}

/** The editor's own dialogs are outside the app's dialog, whose focus trap would take the focus from them. */
function watchWindows(editor: Editor) {
  editor.on('OpenWindow', () => {
    nameListBoxes();
    ModalCounter.registerModal();
    if (ModalCounter.modalCount === 1) focusTrapHelpers.untrapFocus(focusTrapHelpers.getTopmostDialog());
  });
  editor.on('CloseWindow', () => {
    ModalCounter.unregisterModal();
    if (ModalCounter.modalCount === 0) focusTrapHelpers.trapFocus(focusTrapHelpers.getTopmostDialog());
  });
  editor.on('remove', () => ModalCounter.resetModalCount());
}

/** In the editor's toolbar, menus and dialogs, Escape closes only these, not the surrounding dialog. */
function keepEscape(editor: Editor) {
  const hotkey = HotkeyRegistry.add(
    'esc',
    ({ target }) => target instanceof Element && !!target.closest('.tox'),
  );
  editor.on('remove', () => HotkeyRegistry.remove(hotkey));
}

/** After Escape in a menu, the library focuses its button. Who opened the menu with the mouse continues to write. */
function leaveMenus(editor: Editor) {
  editor.on('init', () => {
    const container = editor.getContainer();
    let usesMouse = false;
    container.addEventListener('pointerdown', () => {
      usesMouse = true;
    });
    container.addEventListener('keydown', () => {
      usesMouse = false;
    });
    container.addEventListener('focusin', ({ relatedTarget }) => {
      const isFromMenu = relatedTarget instanceof Element && !!relatedTarget.closest('.tox-hugerte-aux');
      if (usesMouse && isFromMenu) queueMicrotask(() => editor.focus());
    });
  });
}

/** Floating toolbars and menus follow the window's scrolling automatically, but not that of a dialog or page. */
function followScrolling(editor: Editor) {
  const onScroll = (event: Event) => {
    if (event.target instanceof Element && event.target.contains(editor.getContainer()))
      editor.dispatch('ScrollWindow', event as UIEvent);
  };
  document.addEventListener('scroll', onScroll, { capture: true, passive: true });
  editor.on('remove', () => document.removeEventListener('scroll', onScroll, true));
}

export function watchEditor(editor: Editor, field: RichTextField) {
  watchChanges(editor, field);
  watchWindows(editor);
  keepEscape(editor);
  leaveMenus(editor);
  followScrolling(editor);
  editor.on('PreInit', () => {
    injectIconFont(editor.getDoc());
    watchInput(editor.getDoc());
  });
  editor.on('focus', () => field.options.onFocus?.());
  editor.on('NodeChange', () => {
    const node = editor.selection.getNode();
    field._lastSelection = getBlock(node) ?? node;
    if (editor.hasFocus() && !isScrolledAway(editor) && !node.closest('#mcepastebin'))
      scrollToSelection(editor);
  });
  // `node` is a copy of the content that is being read.
  editor.on('PreProcess', ({ node, format }) => {
    if (format === 'html') unmountContentBlocks(node);
  });
}
