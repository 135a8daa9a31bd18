/** The images of the gallery dialog, as rows that can be dragged, titled and removed. */
import { IconChar } from '~/ui/icons/IconChar';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { cssUrl } from '~/ui/util/inertHtml';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { moveItem } from '~/ui/widgets/sortable/moveItem';
import { useSortableList } from '~/ui/widgets/sortable/useSortableList';
import { promptTitle } from '../promptTitle';
import type { GalleryEntry } from './galleryMarkup';

/**
 * Shows the gallery entries as sortable rows and reports each change as a function from the old
 * list to the new one. The table keeps no copy of the entries: dragging, titling and removing all
 * go through onChange, and the owner passes the new list back in as a prop. Titles are stored in
 * one form and shown in another, so they are converted with toPlainText for display and with
 * toStoredText on saving.
 */
interface GalleryTableProps {
  entries: GalleryEntry[];
  /** Receives a function, because uploads can add entries while a dialog is open. */
  onChange: (change: (entries: GalleryEntry[]) => GalleryEntry[]) => void;
}

/** The same image can be in a gallery twice. */
const getKey = (entries: GalleryEntry[], index: number) =>
  `${entries.slice(0, index).filter(({ src }) => src === entries[index].src).length} ${entries[index].src}`;

/**
 * The column header is a table of its own, outside the element that listRef is attached to, so
 * sorting concerns the rows only. It is hidden from screen readers, and the row buttons carry full
 * labels instead.
 */
export function GalleryTable({ entries, onChange }: GalleryTableProps) {
  // Both selectors refer to class names that GalleryRow renders. Renaming a class there without
  // changing it here would stop the dragging.
  const listRef = useSortableList({
    items: '.ma-table-row',
    handle: '.drag-handle',
    // Moves the item in the list that onChange supplies, not in the entries of this render, so
    // that images added in the meantime are kept.
    onMove: (from, to) => onChange(list => moveItem(list, from, to)),
  });
  const find = (src: string) => entries.find(entry => entry.src === src);

  const editTitle = (src: string) => {
    // Holds on to the entry object instead of its index, because uploads may change the list
    // before the title dialog is confirmed.
    const edited = find(src);
    const shown = toPlainText(edited?.title);
    promptTitle(
      {
        headline: we.i18n.get('editor.field.rich-text.plugin.image-gallery.edit-title'),
        description: we.i18n.get('editor.field.rich-text.plugin.image-gallery.edit-title.description'),
        placeholder: we.i18n.get('editor.field.rich-text.plugin.image-gallery.edit-title.placeholder'),
        title: shown,
      },
      text => {
        // An unchanged text leaves the stored title exactly as it was, instead of writing it back
        // after two conversions.
        if (text === shown) return;
        const title = toStoredText(text);
        // Only the edited entry becomes a new object. The others keep their identity, on which the
        // comparisons here and in remove depend.
        onChange(list => list.map(entry => (entry === edited ? { ...entry, title } : entry)));
      },
    );
  };

  const remove = (src: string) => {
    // Captured before the confirmation opens and compared by identity afterwards, so a list that
    // has grown meanwhile loses this entry alone.
    const removed = find(src);
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('editor.field.rich-text.plugin.image-gallery.remove-image'),
        content: we.i18n.get('editor.field.rich-text.plugin.image-gallery.remove-image.warning'),
        cancelButtonText: we.i18n.get('editor.field.rich-text.plugin.image-gallery.cancel'),
        okButtonText: we.i18n.get('editor.field.rich-text.plugin.image-gallery.remove'),
        okButtonClass: 'negative',
      },
      () => onChange(list => list.filter(entry => entry !== removed)),
    );
  };

  return (
    <>
      <div className="ma-table" aria-hidden>
        <div className="ma-table-header">
          <div className="ma-table-cell drag" />
          <div className="ma-table-cell preview">
            {we.i18n.get('editor.field.rich-text.plugin.image-gallery.preview')}
          </div>
          <div className="ma-table-cell title">
            {we.i18n.get('editor.field.rich-text.plugin.image-gallery.title')}
          </div>
          <div className="ma-table-cell actions">
            {we.i18n.get('editor.field.rich-text.plugin.image-gallery.actions')}
          </div>
        </div>
      </div>
      <div className="table-container">
        <div className="ma-table" ref={listRef}>
          {entries.map((entry, index) => (
            <GalleryRow
              key={getKey(entries, index)}
              entry={entry}
              onEditTitle={editTitle}
              onRemove={remove}
            />
          ))}
          {!entries.length && (
            <p className="blank-slate">
              {we.i18n.get('editor.field.rich-text.plugin.image-gallery.blankslate')}
            </p>
          )}
        </div>
      </div>
    </>
  );
}

interface GalleryRowProps {
  entry: GalleryEntry;
  onEditTitle: (src: string) => void;
  onRemove: (src: string) => void;
}

/**
 * Draws one row without any state of its own. Clicks are passed up with the src of the image, and
 * the table opens the dialogs.
 */
function GalleryRow({ entry, onEditTitle, onRemove }: GalleryRowProps) {
  const { src } = entry;
  const title = toPlainText(entry.title);
  // Falls back to the last part of the path if no file name is stored: "media/v1/a.jpg" becomes
  // "a.jpg".
  const label = entry.label || src.split('/').pop();
  // Requests a small version that fills 100 by 50 pixels, so that a long list does not load the
  // full images.
  const preview = MediaServerImage.resizeImage(entry.preview, {
    cMode: 'fill',
    width: 100,
    height: 50,
    adjustToRetina: true,
  });
  const editText = we.i18n.get('editor.field.rich-text.plugin.image-gallery.edit-title');
  const removeText = we.i18n.get('editor.field.rich-text.plugin.image-gallery.remove');
  // Is appended to the labels of the three buttons, since they would otherwise sound the same in
  // every row to a screen reader.
  const name = title || label;

  return (
    <div className="ma-table-row" data-image-src={src}>
      <div className="ma-table-cell drag">
        <button
          type="button"
          className="we-icon drag-handle"
          aria-label={`${we.i18n.get('sortable.move')}: ${name}`}
        >
          {IconChar.menu}
        </button>
      </div>
      <div className="ma-table-cell preview">
        <figure style={{ backgroundImage: cssUrl(preview) }} />
      </div>
      <div className="ma-table-cell title">
        {title}
        <small>{label}</small>
      </div>
      <div className="ma-table-cell actions">
        <button
          type="button"
          className="light we-icon edit-title"
          title={editText}
          aria-label={`${editText}: ${name}`}
          onClick={() => onEditTitle(src)}
        >
          {IconChar.edit2}
        </button>
        <button
          type="button"
          className="light negative we-icon remove-image"
          title={removeText}
          aria-label={`${removeText}: ${name}`}
          onClick={() => onRemove(src)}
        >
          {IconChar.trash}
        </button>
      </div>
    </div>
  );
}
