/**
 * Handles files that are dropped on the rich-text field or pasted into it. The editor handles text, HTML and blocks.
 */
import type { Editor } from 'hugerte';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import { parseStored } from '~/ui/util/inertHtml';
import { cleanForeignMarkup, removeLocalImages } from '../cleanMarkup';
import { GALLERY_SELECTOR } from '../plugins/gallery/galleryMarkup';

/** Files from the editor's frame are not instances of the page's `Blob`, so each is wrapped in one. */
export const convertFileHandles = (files: Iterable<File>): FileHandle[] =>
  Array.from(files, file => new WebFileHandle(new Blob([file], { type: file.type }), file.name));

function isFileDrag({ dataTransfer }: DragEvent) {
  const types = dataTransfer?.types ?? [];
  return types.includes('Files') && !types.includes('text/plain') && !types.includes('text/html');
}

/** The HTML of a picture copied in a word processor contains only the path of a local file. */
function hasContent(html: string) {
  const root = parseStored(html);
  removeLocalImages(root);
  cleanForeignMarkup(root);
  return !!(root.textContent.trim() || root.querySelector('img'));
}

/** A selected gallery stays selected, because dropped images are added to it. */
function moveSelectionToDrop(editor: Editor, { target, clientX, clientY }: DragEvent) {
  const element = target as HTMLElement;
  const gallery = element.closest(GALLERY_SELECTOR);
  if (gallery) editor.selection.select(gallery);
  else if (element.isContentEditable && !editor.selection.getNode().closest(GALLERY_SELECTOR))
    editor.selection.placeCaretAt(clientX, clientY);
}

/** `outer` is the field's element. Without it, the browser would open a file that is dropped on the toolbar. */
export function watchFiles(
  editor: Editor,
  outer: HTMLElement | undefined,
  onFiles: (files: FileHandle[]) => void,
) {
  const markTarget = (isTarget: boolean) => editor.getBody()?.classList.toggle('droptarget', isTarget);
  let lastEntered: EventTarget | null = null;

  const onDragEnter = (event: DragEvent) => {
    lastEntered = event.target;
  };
  const onDragOver = (event: DragEvent) => {
    if (!isFileDrag(event)) return;
    event.preventDefault();
    markTarget(!editor.readonly);
  };
  const onDragLeave = (event: DragEvent) => {
    if (event.target === lastEntered) markTarget(false);
  };
  const onDrop = (event: DragEvent) => {
    markTarget(false);
    if (!isFileDrag(event)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    const files = convertFileHandles(event.dataTransfer?.files ?? []);
    if (!files.length || editor.readonly) return;
    if (editor.getBody().contains(event.target as Node)) moveSelectionToDrop(editor, event);
    onFiles(files);
  };

  editor.on('init', () => {
    // In the capture phase, before the editor's own drop handler.
    for (const target of [editor.getDoc().documentElement, outer]) {
      target?.addEventListener('dragenter', onDragEnter, true);
      target?.addEventListener('dragover', onDragOver, true);
      target?.addEventListener('dragleave', onDragLeave, true);
      target?.addEventListener('drop', onDrop, true);
    }
  });

  editor.on('paste', event => {
    const { clipboardData } = event;
    // Word processors add a picture of the copied text to its HTML.
    if (!clipboardData?.files.length || hasContent(clipboardData.getData('text/html'))) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    onFiles(convertFileHandles(clipboardData.files));
  });
}
