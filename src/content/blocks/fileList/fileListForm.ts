/** The files of a file list as its settings form holds them. */
import { formatFileListDate, toStoredFileListDate } from './fileListDates';
import { type FileListItem, parseFileListItems } from './fileListItems';

export interface FileListFormItem extends Omit<FileListItem, 'url'> {
  id: string;
  url?: string;
  /** Written back as long as `date` still shows it: the short date has no time, and may read "Invalid date". */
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

export const normalizeFileListItems = (files: FileListFormItem[]): FileListItem[] =>
  files.map(({ name, type, description, date, storedDate, url = '' }) => ({
    name,
    type,
    description,
    date: storedDate && date === formatFileListDate(storedDate) ? storedDate : toStoredFileListDate(date),
    url,
  }));

/** Resolves with the URL of the uploaded file. */
export async function uploadFileListFile(file: File): Promise<string> {
  const form = new FormData();
  form.append('file', file);
  const type = (['image', 'video'] as const).find(kind => file.type.toLowerCase().startsWith(`${kind}/`));
  const { resourceInfo } = await we.api.uploadMedia(form, null, { type: type ?? 'raw' });
  return resourceInfo.url;
}
