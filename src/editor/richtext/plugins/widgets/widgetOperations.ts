/** Operations on widgets in the content: edit, toggle the card, and delete. */
import type { Editor } from 'hugerte';
import type { WidgetDialogOptions } from '~/content/widgets/ContentWidget';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { getField } from '../../editorOptions';
import { getBlock } from '../../regions';
import { swallow } from '../../rules/swallow';
import { trackContent } from '../../trackContent';
import { loadEditorWidget } from './editorWidgetClasses';
import { getSelectedBlock, insertBlock, replaceWidgetElement, selectBlock } from './insertBlock';
import { getClassName, ID_ATTRIBUTE, readPlacedWidget, WIDGET_SELECTOR } from './storageForm';

const findWidgetElement = (editor: Editor, id: string | null) =>
  editor.removed || !id ? null : editor.getBody().querySelector(`div[${ID_ATTRIBUTE}="${CSS.escape(id)}"]`);

const SPINNER_DELAY = 300;
const opening = new WeakSet<Editor>();

/** Blocks the editor while a dialog is loading, because the dialog uses the widget's values from before. */
async function waitForDialog(editor: Editor, open: () => unknown) {
  if (opening.has(editor)) return;
  opening.add(editor);
  editor.setProgressState(true, SPINNER_DELAY);
  try {
    await open();
  } finally {
    opening.delete(editor);
    editor.setProgressState(false);
  }
}

async function openWidgetEditDialog(editor: Editor, element: Element, options?: WidgetDialogOptions) {
  const placed = readPlacedWidget(editor, element);
  if (!placed) return;
  const { widget, values, wrapperHTML } = placed;
  const id = element.getAttribute(ID_ATTRIBUTE);
  const onSave = (markup: string) => {
    const current = findWidgetElement(editor, id);
    if (current && !domUtil.isHTMLEqual(markup, widget.getCode(values, wrapperHTML)))
      replaceWidgetElement(editor, current, markup);
  };
  const onClose = () => selectBlock(editor, findWidgetElement(editor, id) ?? getSelectedBlock(editor));
  await waitForDialog(editor, () =>
    widget.renderDialog(onSave, onClose, values, {
      widgetWrapperHTML: wrapperHTML,
      isEdit: true,
      canOpen: () => !!findWidgetElement(editor, id),
      ...options,
    }),
  );
}

/** Edits the selected widget if it has this class, otherwise adds a new one. */
export async function openWidgetClass(editor: Editor, name: string, options?: WidgetDialogOptions) {
  const selected = getSelectedBlock(editor);
  if (selected && getClassName(selected) === name) return openWidgetEditDialog(editor, selected, options);
  // The dialog cannot restore the focus itself if the focus was on the spinner.
  const onClose = () => selectBlock(editor, getSelectedBlock(editor));
  const canOpen = trackContent(editor);
  await waitForDialog(editor, async () => {
    const widget = await loadEditorWidget(name);
    await widget.renderDialog(markup => insertBlock(editor, markup), onClose, undefined, {
      canOpen,
      ...options,
    });
  });
}

function toggleCard(editor: Editor, element: Element) {
  const placed = readPlacedWidget(editor, element);
  if (!placed) return;
  const { widget, values, wrapperHTML } = placed;
  replaceWidgetElement(editor, element, widget.getCode({ ...values, onCard: !values.onCard }, wrapperHTML));
}

function runOperation(editor: Editor, operation: string | null, element: Element) {
  if (operation === 'edit') openWidgetEditDialog(editor, element).catch(reportLoadFailure);
  else if (operation === 'toggle-card') toggleCard(editor, element);
  else if (operation === 'delete') getField(editor).confirmSelectionDeleteDialog(element);
}

/**
 * Delegated, because undo creates widgets again; in the capture phase, because the editor stops clicks on inner blocks.
 */
export function bindWidgetOperations(editor: Editor) {
  const listen = (type: 'click' | 'dblclick', handler: (event: MouseEvent, target: Element) => void) =>
    editor
      .getDoc()
      .addEventListener(
        type,
        event => editor.mode.isReadOnly() || handler(event, event.target as Element),
        true,
      );

  listen('click', (event, target) => {
    const button = target.closest('[data-operation-type]');
    const element = button && findWidgetElement(editor, button.getAttribute('data-target-widget-id'));
    if (!element) return;
    swallow(event);
    // Ignores the second click of a double click.
    if (event.detail < 2) runOperation(editor, button.getAttribute('data-operation-type'), element);
  });
  listen('dblclick', (event, target) => {
    const block = getBlock(target);
    const element = target.closest(WIDGET_SELECTOR);
    // Non-editable parts of a widget are blocks, too. A block in one of its editable regions is not part of it.
    const isOwn = block && (block === element || getBlock(block.parentElement) === element);
    if (!element || !isOwn || target.closest('[data-operation-type]')) return;
    swallow(event);
    runOperation(editor, 'edit', element);
  });
}
