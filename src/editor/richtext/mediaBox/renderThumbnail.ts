/** Renders the thumbnail of a media box item, with a drag handle and buttons. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { classNames } from '~/ui/util/classNames';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { backgroundStyle } from '../backgroundImage';
import type { MediaBoxItem } from './MediaBoxItem';

/**
 * Turns an item into a detached element; the caller inserts it and supplies what the buttons do.
 * The preview becomes the background, and without one the title is shown as text instead. The kind
 * label is shown on everything but pictures, and also names the buttons of an item without a
 * title. Nothing here changes the item, so an edited item needs a new thumbnail.
 */
interface ThumbnailActions {
  onEdit: () => void;
  onRemove: () => void;
}

function getPreview({ type, preview }: MediaBoxItem) {
  // Only pictures are resized. Previews of videos and attachments are used as they are, and a
  // missing preview stays missing.
  if (type !== 'img' || !preview) return preview;
  // Twice the size for phones with a dense screen; on other devices it stays at 91 whatever the
  // pixel ratio.
  const size = App.isMobile && window.devicePixelRatio > 1 ? 182 : 91;
  return MediaServerImage.resizeImage(preview, {
    cMode: 'fill',
    width: size,
    height: size,
    cleanTransformations: true,
    bg: 'ffffff',
  });
}

function getKindLabel({ type, markup }: MediaBoxItem) {
  // Items kept as raw markup have no translated name, so a table is labelled "table".
  if (markup) return type;
  if (type === 'video') return we.i18n.get('editor.field.rich-text.plugin.mediabox.video');
  if (type === 'attachment') return we.i18n.get('editor.field.rich-text.plugin.mediabox.attachment');
  return we.i18n.get('media.image');
}

export function renderThumbnail(item: MediaBoxItem, id: number, { onEdit, onRemove }: ThumbnailActions) {
  const { type, title, src, width, height } = item;
  const isImage = type === 'img';
  const preview = getPreview(item);
  const thumbnail = domUtil.createEl(
    isImage ? 'figure' : 'div',
    classNames('item', `type-${isImage ? 'image' : type}`, !preview && 'no-bg'),
    null,
    {
      title,
      src: isImage ? src : null,
      style: preview ? backgroundStyle(preview) : null,
      'data-url': src,
      'data-height': height,
      'data-width': width,
      'data-id': id,
    },
  );
  const kind = getKindLabel(item);
  if (!preview && title) thumbnail.append(createTextEl('span', 'name', title));
  if (!isImage) thumbnail.append(createTextEl('span', 'label', kind));

  // The label combines action and title, so that screen reader users can tell the buttons of
  // several thumbnails apart.
  const addButton = (parent: HTMLElement, className: string, action: string) =>
    domUtil.createEl(
      'button',
      className,
      null,
      { type: 'button', 'aria-label': `${action}: ${title || kind}` },
      parent,
    );
  addButton(thumbnail, 'drag-handle', we.i18n.get('sortable.move'));

  const canEdit = type === 'attachment' && !App.isMobile;
  // The class carries the number of buttons: two with the edit button, otherwise one.
  const actions = domUtil.createEl('div', `actions buttons-${canEdit ? 2 : 1}`, null, null, thumbnail);
  if (canEdit) {
    const label = we.i18n.get('editor.field.rich-text.plugin.attachment.edit-title');
    const edit = addButton(actions, 'action-edit light neutral', label);
    edit.append(createIcon(IconChar.edit2));
    edit.addEventListener('click', onEdit);
  }
  const label = we.i18n.get('editor.field.rich-text.plugin.mediabox.remove.ok');
  const remove = addButton(actions, 'action-remove light negative', label);
  remove.append(createIcon(App.isMobile ? IconChar.cancel : IconChar.trash));
  remove.addEventListener('click', onRemove);
  return thumbnail;
}
