/** The file list widget's dialog. */
import { normalizeFileListItems } from '~/content/blocks/fileList/fileListForm';
import type { WidgetDialog } from '../common/WidgetDialog';
import { FileListConfigDialog, type FileListConfigValues } from './FileListConfigDialog';

/**
 * Pairs the dialog with the conversion of its values for a widget: files are normalized as for the
 * block, but returned as a list and not as HTML.
 */
export const fileListWidgetDialog: WidgetDialog<FileListConfigValues> = {
  Dialog: FileListConfigDialog,
  toWidgetValues: ({ files }) => ({ files: normalizeFileListItems(files) }),
};
