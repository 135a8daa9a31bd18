/** The texts of the file list's dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

/**
 * Maps the English texts used in the dialog's code to translation keys and builds the t function
 * that looks them up. The common messages are spread first, so an entry here wins over a common
 * one with the same text.
 */
const fileListConfigMessages = {
  ...commonConfigMessages,
  'File list widget': 'widgets.config.file-list.heading',
  Files: 'widgets.config.file-list.files.label',
  '<0>Drop your files here </0><1>or click here to select</1>': 'widgets.config.file-list.files.placeholder',
  File: 'widgets.config.file-item',
  'File type': 'widgets.config.file-item.type',
  'File name': 'widgets.config.file-item.name',
  'Date of file': 'widgets.config.file-item.date',
  'Invalid date': 'widgets.config.file-item.date.invalid',
  'File URL': 'widgets.config.file-item.url',
  'Write a description': 'widgets.config.file-item.description',
  'File upload failed': 'widgets.config.file-item.upload-error',
  'Uploading {0} ...': 'widgets.config.file-item.uploading',
  'Wait until the upload has finished': 'widgets.config.file-item.upload-pending',
  'You have to upload at least one file': 'widgets.config.file-list.errors.min-items',
} as const;

/**
 * A text is its own lookup key, so a new wording has to change both here and in the calls. Further
 * arguments fill placeholders such as {0}.
 */
export const t = createTranslator(fileListConfigMessages);
