/** What the upload field can be asked for. */
import type { ImageVariants, StoredMedia } from '~/foundation/server/records';
import type { ImagePurpose } from '~/foundation/server/rest/ImageUploadApi';
import text from '../../util/text';

export type UploadResult = ImageVariants | StoredMedia;
/** A URL, or the whole result where the owner asked for it. */
export type UploadValue = string | UploadResult | null | undefined;

export interface FileUploadOptions {
  /** Says in the usage events what the file is for. */
  id?: string;
  className?: string;
  parent?: Element | null;
  /** As for a file field, such as "image/*". */
  accepts?: string;
  uploadType?: ImagePurpose;
  useMediaAPI?: boolean;
  /** Videos go to the outside video platform, with a progress bar. */
  movingImageUploadEnabled?: boolean;
  /** Shows a progress bar with a cancel button in place of the spinner. */
  showProgress?: boolean;
  checkFileSize?: boolean;
  /** In bytes. */
  allowedFileSize?: number;
  /** The variant of the result whose URL is the value; a dotted path. */
  resultProperty?: string;
  returnFullResult?: boolean;

  showPreview?: boolean;
  autoUpdatePreview?: boolean;
  /** The preview's element. All but "img" show the picture as their background. */
  previewType?: string;
  previewSrc?: string | null;

  /** Markup. */
  placeholderText?: string;
  dropZoneA11yText?: string;
  removeBtnTitle?: string;
  confirmRemoval?: boolean;
  confirmationTitle?: string;
  confirmationContent?: string;
  disabled?: boolean;
  customElements?: Element[];
  tabindex?: number;

  onBeforeUpload?: () => void;
  /** Called whether the upload succeeded or not. */
  onAfterUpload?: () => void;
  onUploadDone?: (value: UploadValue) => void;
  onRemoveFile?: () => void;
  onDispose?: () => void;
}

type Defaults = 'accepts' | 'uploadType' | 'allowedFileSize' | 'resultProperty' | 'previewType';
type Texts =
  'placeholderText' | 'dropZoneA11yText' | 'removeBtnTitle' | 'confirmationTitle' | 'confirmationContent';
export type CompleteOptions = FileUploadOptions & Required<Pick<FileUploadOptions, Defaults | Texts>>;

/** The kind of file that the field is for. */
export const getFileType = (accepts: string) =>
  (['video', 'image'] as const).find(type => accepts.includes(type));

/** Fills the caller's own record, which owners read and change later. */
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
