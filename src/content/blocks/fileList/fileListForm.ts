/** Converts the files of a file list to and from the values of its settings form. */
import { formatFileListDate, parseFileListDate, toStoredFileListDate } from './fileListDates';
import { type FileListItem, parseFileListItems } from './fileListItems';

export interface FileListFormItem extends Omit<FileListItem, 'url'> {
  id: string;
  url?: string;
  /**
   * The stored date is kept as long as `date` still matches it, because the short date has no time and may be "Invalid
   * date".
   */
  storedDate?: string;
}

export const getFileListInitialValues = (element: Element): { files: FileListFormItem[] } => ({
  files: parseFileListItems(element).map((file, index) => ({
    ...file,
    id: String(index),
    date: formatFileListDate(file.date),
    storedDate: file.date,
  })),
});

const isDateUnchanged = ({ date, storedDate }: Pick<FileListFormItem, 'date' | 'storedDate'>) =>
  !!storedDate && date === formatFileListDate(storedDate);

/** An unreadable date that was already stored must not prevent other changes. */
export const hasAcceptableDate = (file: FileListFormItem) =>
  isDateUnchanged(file) || !!parseFileListDate(file.date);

export const normalizeFileListItems = (files: FileListFormItem[]): FileListItem[] =>
  files.map(({ name, type, description, date, storedDate = '', url = '' }) => ({
    name,
    type,
    description,
    date: isDateUnchanged({ date, storedDate }) ? storedDate : toStoredFileListDate(date),
    url,
  }));

/** Resolves to the URL of the uploaded file. */
export async function uploadFileListFile(file: File): Promise<string> {
  const form = new FormData();
  form.append('file', file);
  const type = (['image', 'video'] as const).find(kind => file.type.toLowerCase().startsWith(`${kind}/`));
  const { resourceInfo } = await we.api.uploadMedia(form, null, { type: type ?? 'raw' });
  return resourceInfo.url;
}
