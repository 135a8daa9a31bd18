/** The picture of a new comment: selected or dropped, uploaded immediately, and previewed until the comment is sent. */

import { type DragEvent, useState } from 'react';
import { withMarkup } from '~/foundation/app/markup';
import type { FileHandle } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import type { ImageVariants } from '~/foundation/server/records';
import { ImageUploadApi } from '~/foundation/server/rest/ImageUploadApi';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { classNames } from '~/ui/util/classNames';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { getFileLinkMarkup, isSafePicture } from '~/ui/written/pictures';
import { checkFile, getInvitation, hasFiles, reportUploadError } from '../upload';

/**
 * The form owns the picture and the loading state. Only the progress of the upload and the
 * highlight while dragging are kept here.
 */
interface CommentImageUploadProps {
  imageData: ImageVariants | null;
  setImageData: (image: ImageVariants | null) => void;
  /**
   * What is reported here locks the form and comes back as disabled.
   */
  setIsLoading: (isLoading: boolean) => void;
  /** True while the form is sending or uploading. */
  disabled?: boolean;
}

/**
 * Shows either the area for uploading or the preview, so a comment has at most one picture, and
 * another can be added only after the first is removed.
 */
export function CommentImageUpload({
  imageData,
  setImageData,
  setIsLoading,
  disabled,
}: CommentImageUploadProps) {
  const [isUploading, setUploading] = useState(false);
  const [isDragging, setDragging] = useState(false);
  // Must stay below the hooks, since React needs the same hooks in the same order in each
  // rendering.
  if (imageData) return <Preview image={imageData} onRemove={() => setImageData(null)} />;

  // Both ways of choosing a file end here. Errors are reported and not passed on, so callers need
  // not wait for the result.
  const upload = async (source: 'click' | 'drop', file?: FileHandle) => {
    if (!file || !checkFile(file)) return;
    setUploading(true);
    // Keeps the form from being sent until the picture has arrived.
    setIsLoading(true);
    try {
      setImageData(await ImageUploadApi.getInstance().uploadImage('comment', file));
      // Reached only if the upload has succeeded.
      we.api.trackFileUpload(source, 1, 'comment-image');
    } catch (error) {
      reportUploadError(error as object);
    }
    // Reached after success and failure, because the catch block does not throw again. Otherwise a
    // failed upload would leave the form locked.
    setUploading(false);
    setIsLoading(false);
  };
  const onDragOver = (event: DragEvent) => {
    // Other things that are dragged, such as selected text, are left to the browser.
    if (!hasFiles(event.nativeEvent)) return;
    // Only an element that cancels dragover accepts a drop.
    event.preventDefault();
    // A locked form still cancels the event but does not invite to drop anything.
    setDragging(!disabled);
  };
  const onDrop = (event: DragEvent) => {
    // Also needed while the form is locked: by default the browser may open the dropped file in
    // place of the page.
    event.preventDefault();
    setDragging(false);
    // Only the first file counts. Of three dropped pictures, one is uploaded.
    const [file] = event.dataTransfer.files;
    if (file && !disabled) void upload('drop', new WebFileHandle(file, file.name));
  };

  // The text for dropping has priority while a file is over the area. During an upload neither
  // text is shown, only the loader.
  const invitation = isDragging ? we.i18n.get('rendering.comments.compose.upload.drop') : getInvitation();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside is the keyboard's way.
    <div
      className={classNames('image-upload-area', isDragging && 'dropzone')}
      onDragOver={onDragOver}
      onDragLeave={() => setDragging(false)}
      onDrop={onDrop}
    >
      <div className="image-upload-descr" {...withMarkup(isUploading ? '' : invitation)} />
      <button
        type="button"
        className="image-upload-input"
        aria-label={we.i18n.get('rendering.comments.compose.upload')}
        onClick={() =>
          !disabled && getRuntimeAdapter().requestFile({ type: 'image' }, file => void upload('click', file))
        }
      />
      {isUploading && <Loader />}
    </div>
  );
}

/**
 * Shows the small variant and gives the data of the original to the full-screen preview.
 */
function Preview({ image: { compact, original }, onRemove }: { image: ImageVariants; onRemove: () => void }) {
  const label = we.i18n.get('rendering.comments.compose.upload.remove');
  const shown = compact ?? original;
  // Both addresses are checked, since one is loaded here and the other in full screen. If compact
  // passes but original does not, the result is a link to the original and no image at all.
  const refused = [shown, original].find(variant => variant && !isSafePicture(variant.url));
  const picture = refused ? (
    <div className="comment-image" {...withMarkup(getFileLinkMarkup(refused.url))} />
  ) : (
    <FullscreenPreviewWrapper>
      <div className="comment-image">
        <img
          src={shown?.url}
          width={shown?.width}
          height={shown?.height}
          alt={we.i18n.get('media.image')}
          {...{ role: 'button', tabIndex: 0 }}
          data-preview-src={original?.url}
          data-preview-width={original?.width}
          data-preview-height={original?.height}
        />
      </div>
    </FullscreenPreviewWrapper>
  );
  return (
    <div className="image-upload-preview">
      {picture}
      <button type="button" className="remove-action" title={label} aria-label={label} onClick={onRemove}>
        <Icon char={IconChar.trash} />
      </button>
    </div>
  );
}
