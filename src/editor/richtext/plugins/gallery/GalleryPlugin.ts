/** The gallery button of the toolbar: opens the dialog for a new gallery or for the selected one. */
import type { Editor } from 'hugerte';
import galleryStyles from '~/ui/util/ui/images/images.css?inline';
import { EditorContentType } from '../../../EditorContentType';
import { scrollToSelection } from '../../../util/richText';
import { PluginName } from '../../constants';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { insertAndContinue } from '../../insertHTML';
import { addBlockButton } from '../addBlockButton';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { GalleryDialog } from './GalleryDialog';
import { GALLERY_SELECTOR, readGallery, readGalleryType, renderGallery } from './galleryMarkup';

/**
 * Adds the gallery button to the editor and carries the dialog's result back into the content.
 * openDialog notes the selected gallery and a caret position before the dialog opens, and onClose
 * uses both to replace that gallery or to insert a new one. The content modes listed here are
 * those in which the dialog lets the user choose the gallery type.
 */
const modesWithTypes: (string | undefined)[] = [
  EditorContentType.StaticPage,
  EditorContentType.ArticlePost,
  EditorContentType.RichText,
];

function openDialog(editor: Editor) {
  const field = getField(editor);
  const existing = editor.selection.getNode().closest(GALLERY_SELECTOR);
  const range = editor.selection.getRng().cloneRange();
  // Puts the start in front of the gallery, so that collapsing the range yields a caret before it
  // and not inside it.
  if (existing) range.setStartBefore(existing);
  range.collapse(true);
  scrollToSelection(editor, true);

  const dialog = new GalleryDialog({
    field,
    entries: existing ? readGallery(existing) : [],
    type: readGalleryType(existing),
    canChooseType: modesWithTypes.includes(field.options.contentMode),
    onClose(result) {
      editor.off('remove', dialog.close);
      // The editor can be removed while the dialog is open, and then there is no selection left to
      // restore.
      if (editor.removed) return;
      editor.focus();
      editor.selection.setRng(range);
      // Without a result, or with an empty list, the content stays as it is. renderGallery could
      // not handle zero entries.
      if (!result?.entries.length) return;
      const gallery = renderGallery(result.entries, result.type);
      editContent(field, () => {
        // The content can change while the dialog is open. If the old gallery has left the
        // document, the result is inserted at the restored caret as a new one.
        if (!existing?.isConnected)
          return insertAndContinue(editor, () => field.insertHTML(gallery, true, true));
        existing.replaceWith(gallery);
        editor.selection.select(gallery);
      });
    },
  });
  editor.on('remove', dialog.close);
}

function init(editor: Editor) {
  editor.contentStyles.push(galleryStyles);
  addBlockButton(editor, PluginName.gallery, {
    icon: 'gallery',
    tooltip: we.i18n.get('editor.field.rich-text.plugin.image-gallery.add'),
    selector: GALLERY_SELECTOR,
    onAction: () => openDialog(editor),
  });
}

export class GalleryPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.gallery;

  protected createPlugin() {
    return { init };
  }
}
