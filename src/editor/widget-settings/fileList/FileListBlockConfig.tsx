/** The file list block's settings. */
import { normalizeFileListItems, toFileListFormItems } from '~/content/blocks/fileList/fileListForm';
import {
  fileListBlockName,
  parseFileListItems,
  serializeFileListItems,
} from '~/content/blocks/fileList/fileListItems';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { FileListConfigDialog, type FileListConfigValues } from './FileListConfigDialog';

const dialog: BlockDialog<FileListConfigValues> = {
  blockName: fileListBlockName,
  Dialog: FileListConfigDialog,
  readValues: block => ({ files: toFileListFormItems(parseFileListItems(block)) }),
  toBlockContent: ({ files }) => ({ html: serializeFileListItems(normalizeFileListItems(files)) }),
};

export const FileListBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;
