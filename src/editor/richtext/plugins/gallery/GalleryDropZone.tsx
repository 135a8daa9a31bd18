/** The drop zone of the gallery dialog. A click opens the file picker. */
import { type DragEvent, useState } from 'react';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';

/**
 * Offers two ways to add images. A click asks the runtime adapter for image files and hands them
 * to onPick as FileHandle objects, while a drop hands the browser's own FileList to onDropFiles.
 * The drag handlers share isOver, which only drives the highlight.
 */
interface GalleryDropZoneProps {
  onPick: (files: FileHandle[]) => void;
  onDropFiles: (files: FileList) => void;
}

export function GalleryDropZone({ onPick, onDropFiles }: GalleryDropZoneProps) {
  const [isOver, setIsOver] = useState(false);

  const onDragOver = (event: DragEvent) => {
    // Browsers refuse a drop on an element unless its dragover event is cancelled, so onDrop would
    // not run without this.
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    setIsOver(true);
  };
  const stop = (event: DragEvent) => {
    event.preventDefault();
    event.stopPropagation();
    setIsOver(false);
  };
  const onDrop = (event: DragEvent) => {
    // Also ends the highlight, as no dragleave follows a drop. Dragged text has no files and is
    // ignored.
    stop(event);
    if (event.dataTransfer.files.length) onDropFiles(event.dataTransfer.files);
  };

  return (
    <button
      type="button"
      className={classNames('input-group dropzone', isOver && 'droptarget')}
      onClick={() => getRuntimeAdapter().requestFiles({ type: 'image' }, onPick)}
      onDragOver={onDragOver}
      onDragLeave={stop}
      onDrop={onDrop}
    >
      <span className="we-icon" aria-hidden>
        {IconChar.upload}
      </span>
      {we.i18n.get('editor.field.rich-text.plugin.image-gallery.add-image')}
    </button>
  );
}
