/** The options of the upload field. */
import type { Markup } from '~/foundation/app/markup';
import type { ImageVariants, StoredMedia } from '~/foundation/server/records';
import type { ImagePurpose } from '~/foundation/server/rest/ImageUploadApi';
import text from '../../util/text';

export type UploadResult = ImageVariants | StoredMedia;
/** A URL, or the whole result if the owner wants it. */
export type UploadValue = string | UploadResult | null | undefined;

export interface FileUploadOptions {
  /** Names the purpose of the file in usage events. */
  id?: string;
  className?: string;
  parent?: Element | null;
  /** The same format as a file input's `accept`, such as "image/*". */
  accepts?: string;
  /** For a field that any colleague can use: refuses pictures that are not shown. */
  safePicturesOnly?: boolean;
  uploadType?: ImagePurpose;
  useMediaAPI?: boolean;
  /** Uploads videos to the external video platform, with a progress bar. */
  movingImageUploadEnabled?: boolean;
  /** Shows a progress bar with a cancel button instead of the spinner. */
  showProgress?: boolean;
  /** Offers to cancel a running upload, also without a progress bar. */
  canCancel?: boolean;
  checkFileSize?: boolean;
  /** In bytes. */
  allowedFileSize?: number;
  /** Dotted path of the result's variant whose URL becomes the value. */
  resultProperty?: string;
  returnFullResult?: boolean;

  showPreview?: boolean;
  autoUpdatePreview?: boolean;
  /** The tag name of the preview. All but "img" show the picture as their background. */
  previewType?: string;
  previewSrc?: string | null;

  /** May contain markup. */
  placeholderText?: string;
  dropZoneA11yText?: string;
  removeBtnTitle?: string;
  confirmRemoval?: boolean;
  confirmationTitle?: Markup;
  confirmationContent?: Markup;
  disabled?: boolean;
  customElements?: Element[];
  tabindex?: number;

  onBeforeUpload?: () => void;
  /** Called after every upload, successful or not. */
  onAfterUpload?: () => void;
  onUploadDone?: (value: UploadValue) => void;
  onRemoveFile?: () => void;
  onDispose?: () => void;
}

type Defaults = 'accepts' | 'uploadType' | 'allowedFileSize' | 'resultProperty' | 'previewType';
type Texts =
  'placeholderText' | 'dropZoneA11yText' | 'removeBtnTitle' | 'confirmationTitle' | 'confirmationContent';
export type CompleteOptions = FileUploadOptions & Required<Pick<FileUploadOptions, Defaults | Texts>>;

/** The kind of file that the field accepts. */
export const getFileType = (accepts: string) =>
  (['video', 'image'] as const).find(type => accepts.includes(type));

/** Changes the caller's own object, since owners read and change it later. */
export function completeOptions(options: FileUploadOptions): CompleteOptions {
  options.accepts ||= '*';
  options.uploadType ||= 'simple';
  options.allowedFileSize ??= text.getMaxFileUploadSize();
  options.resultProperty ||= 'original';
  options.previewType ||= 'img';
  options.placeholderText ??= we.i18n.get('FileUpload.placeholder');
  options.dropZoneA11yText ??= we.i18n.get(
    `FileUpload.accessibility.placeholder.${getFileType(options.accepts) ?? 'file'}`,
  );
  options.removeBtnTitle ??= we.i18n.get('FileUpload.removeBtnTitle');
  options.confirmationTitle ??= we.i18n.get('FileUpload.remove.title');
  options.confirmationContent ??= we.i18n.get('FileUpload.remove.content');
  return options as CompleteOptions;
}
