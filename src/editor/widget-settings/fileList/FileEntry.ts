/** A file in the dialog's list. */
import { nanoid } from 'nanoid';
import type { FileListFormItem } from '~/content/blocks/fileList/fileListForm';
import { formatLocaleDate } from '../common/localeDate';

export interface FileEntry extends FileListFormItem {
  /** The dropped file, until it is uploaded. */
  file?: File;
  /** If false while `file` is set, the upload has failed. */
  isUploading?: boolean;
}

export const toFileEntry = (file: File): FileEntry => ({
  id: nanoid(),
  file,
  type: file.name.slice(file.name.lastIndexOf('.') + 1).toLowerCase(),
  name: file.name,
  date: formatLocaleDate(new Date(file.lastModified || Date.now())),
  isUploading: true,
});
