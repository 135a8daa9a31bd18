/** Helpers shared by the video dialog's two views, for uploads and URLs. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { ImageVariant, ResourceInfo, StoredMedia } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { FileUpload, type FileUploadOptions } from '~/ui/media/upload/FileUpload';
import { createTextEl } from '~/ui/util/elements';
import { getPreviewSize, resizeImage } from '~/ui/util/ui/images';
import { videoThumbnailOptions } from '../../constants';
import type { EditorVideoValue } from '../../FormContents';

export interface VideoSettings {
  getVideoData(): EditorVideoValue;
  getThumbnail(): ImageVariant | undefined;
  dispose(): void;
}

export interface VideoSettingsHost {
  container: HTMLElement;
  data?: EditorVideoValue | null;
  /** Called after every change, with whether the video can be saved. */
  onChange(canSave: boolean): void;
}

/** An offset such as "25p" selects the frame at that percentage of the video's length. */
export const getThumbnailUrl = (url: string, offset?: string) =>
  resizeImage(url, { ...videoThumbnailOptions, so: offset });

export function getThumbnailSize({ width, height }: ResourceInfo): Pick<ImageVariant, 'width' | 'height'> {
  if (!width || !height) return {};
  return getPreviewSize(null, videoThumbnailOptions.width, videoThumbnailOptions.height, width, height);
}

export function renderColumn(parent: HTMLElement, className: string, title?: string, description?: string) {
  const column = domUtil.createEl('div', `column ${className}`, null, null, parent);
  if (title) column.append(createTextEl('h4', '', title, { 'aria-level': 3 }));
  if (description) column.append(createTextEl('p', '', description));
  return column;
}

/** Creates the upload field for a custom preview image. */
export function createPreviewUpload(
  options: FileUploadOptions,
  onDone: (thumbnail: ImageVariant) => void,
): FileUpload {
  const glyph = `<span class="we-icon" aria-hidden="true">${IconChar.upload}</span>`;
  return new FileUpload({
    id: 'video-preview',
    className: 'preview-upload',
    accepts: 'image/*',
    useMediaAPI: true,
    previewType: 'figure',
    resultProperty: 'resourceInfo',
    returnFullResult: true,
    canCancel: true,
    onUploadDone: result => {
      const { resourceInfo } = result as StoredMedia;
      onDone({ url: getThumbnailUrl(resourceInfo.url), ...getThumbnailSize(resourceInfo) });
    },
    ...options,
    ...(App.isCompact && { placeholderText: glyph }),
  });
}
