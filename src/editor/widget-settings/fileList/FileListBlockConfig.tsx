/** The file list block's settings. */
import { getFileListInitialValues, normalizeFileListItems } from '~/content/blocks/fileList/fileListForm';
import { fileListBlockName, serializeFileListItems } from '~/content/blocks/fileList/fileListItems';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { FileListConfigDialog, type FileListConfigValues } from './FileListConfigDialog';

/**
 * Describes the file list block to the shared BlockConfig: which dialog edits it, how the block's
 * content becomes form values, and how the submitted values become HTML again.
 */
const dialog: BlockDialog<FileListConfigValues> = {
  blockName: fileListBlockName,
  Dialog: FileListConfigDialog,
  readValues: getFileListInitialValues,
  // Takes only files from the submitted values. The entries are normalized before they are
  // serialized.
  toBlockContent: ({ files }) => ({ html: serializeFileListItems(normalizeFileListItems(files)) }),
};

export const FileListBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;
