/** The settings of a file list: upload, describe and sort its files. */
import { array, object, string } from 'yup';
import { hasAcceptableDate } from '~/content/blocks/fileList/fileListForm';
import { WidgetConfigIds } from '../common/WidgetConfigIds';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigSection } from '../layout/ConfigSection';
import type { FileEntry } from './FileEntry';
import { FilesField } from './FilesField';
import { t } from './fileListConfigMessages';

/**
 * Holds the values, rules and layout of the file list's dialog. The schema is built by functions
 * that run when the form asks for it, so labels are translated then and not when the module loads.
 * ConfigDialog merges the rule for files with the general ones, and FilesField edits the list
 * under the same key.
 */
export interface FileListConfigValues extends WidgetSettingsValues {
  files: FileEntry[];
}

/**
 * The date test lets an empty date pass, because required() already reports it, and it hands over
 * the whole entry, not just the date. During an upload url is still empty, so required() fails
 * with the waiting text and holds back OK; afterwards the URL must contain more than white space.
 */
const createFileSchema = () =>
  object({
    id: string(),
    type: string().required().label(t('File type')),
    name: createRequiredTextSchema(t('File name')),
    description: string(),
    date: string()
      .required()
      .test('date', t('Invalid date'), (date, { parent }) => !date || hasAcceptableDate(parent))
      .label(t('Date of file')),
    url: string().when('isUploading', ([isUploading], url) =>
      isUploading
        ? url.required(t('Wait until the upload has finished'))
        : createRequiredTextSchema(t('File URL')),
    ),
  }).label(t('File'));

const createSchema = () => ({
  files: array(createFileSchema()).min(1, t('You have to upload at least one file')).label(t('Files')),
});

export const FileListConfigDialog = (props: ConfigDialogProps<FileListConfigValues>) => (
  <ConfigDialog
    {...props}
    className={WidgetConfigIds.fileList}
    title={t('File list widget')}
    defaults={{ files: [] }}
    createSchema={createSchema}
  >
    <ConfigSection title={t('Files')}>
      <FilesField />
    </ConfigSection>
  </ConfigDialog>
);
