/** Cleans pasted markup, and replaces a selected block with it, unless that has just been added. */
import type { Editor } from 'hugerte';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import { EditorContentType } from '../../EditorContentType';
import { cleanForeignMarkup, removeLocalImages } from '../cleanMarkup';
import type { MediaBox } from '../mediaBox/MediaBox';
import type { RichTextField } from '../RichTextField';
import { getBlock } from '../regions';
import { isJustAdded } from './justAdded';
import { leaveSelectedBlock } from './keys';
import { watchOwnCopies } from './ownCopies';

/** Inserts spaces, so that paragraphs and lines are not joined when their tags are removed. */
function toText(root: Element): string {
  for (const element of root.querySelectorAll('p, div, li, td, th, h1, h2, h3, br')) element.after(' ');
  return sanitize(root.innerHTML, 'flat');
}

const MEDIA = 'img, .picture-gallery, div.video, a.attachment';

/** The media of an update are shown below its text. */
function moveMedia(root: Element, mediaBox: MediaBox) {
  const media = [...root.querySelectorAll(MEDIA)].filter(element => !element.parentElement?.closest(MEDIA));
  for (const element of media) {
    let parent = element.parentElement;
    element.remove();
    while (parent && parent !== root && !parent.textContent?.trim() && !parent.childElementCount) {
      const empty = parent;
      parent = empty.parentElement;
      empty.remove();
    }
  }
  if (media.length) mediaBox.add(...media);
}

/** The library inserts the content right after this, by default without embedded pictures. */
function allowEmbeddedImages({ options }: Editor) {
  const name = 'paste_data_images';
  const isAllowed = options.get(name);
  options.set(name, true);
  queueMicrotask(() => options.set(name, isAllowed));
}

export function attachPasteRules(editor: Editor, field: RichTextField) {
  const isOwnCopy = watchOwnCopies(editor);
  editor.on('PastePreProcess', event => {
    const root = parseStored(event.content);
    // A picture that the text already had may be moved.
    removeLocalImages(root, field.storedImages);
    if (root.querySelector('img[src^="data:" i]')) allowEmbeddedImages(editor);
    if (!isOwnCopy()) cleanForeignMarkup(root, editor.getBody());
    if (field.mediaBox) moveMedia(root, field.mediaBox);
    // Only media were pasted, which replace no text.
    if (!root.hasChildNodes()) return void event.preventDefault();
    event.content = field.options.contentMode === EditorContentType.Comment ? toText(root) : root.innerHTML;

    const isNew = isJustAdded(editor) && leaveSelectedBlock(editor);
    const block = !isNew && getBlock(field._getSelection());
    if (block) {
      event.preventDefault();
      field.insertHTML(event.content, false, false, block);
    }
    field._registerChange();
  });
}
