/** The files of a file list, with a drop zone that uploads immediately. */
import { useDropzone } from 'react-dropzone';
import { uploadFileListFile } from '~/content/blocks/fileList/fileListForm';
import { logger } from '~/foundation/app/logger';
import { Message } from '../common/Message';
import { DraggableList } from '../fields/DraggableList';
import { DropZone } from '../fields/DropZone';
import { ErrorLine } from '../fields/FieldErrorMessage';
import { useListField } from '../fields/useListField';
import { type FileEntry, toFileEntry } from './FileEntry';
import { FileItem } from './FileItem';
import { t } from './fileListConfigMessages';

/**
 * Uploads files as soon as they are dropped and records the progress in the form's list. The
 * uploads run side by side and may end in any order. Results are written by entry id, so rows can
 * be sorted or removed meanwhile without a URL reaching the wrong file.
 */
export function FilesField() {
  const list = useListField<FileEntry>('files');

  async function upload({ id, file }: FileEntry) {
    if (!file) return;
    // New entries already start like this; a retry needs it to leave the failed state.
    list.update(id, { isUploading: true });
    try {
      // One update sets the URL and drops the file, so the row turns editable only once it has its
      // URL.
      list.update(id, { url: await uploadFileListFile(file), file: undefined, isUploading: false });
    } catch (error) {
      logger.error(error);
      // The file stays set, which makes FileItem offer the retry button.
      list.update(id, { isUploading: false });
    }
  }

  const { getRootProps, getInputProps, isDragActive } = useDropzone({
    onDrop(files) {
      const entries = files.map(toFileEntry);
      list.push(...entries);
      // Has to follow push, because update only finds entries that are in the list.
      for (const entry of entries) void upload(entry);
    },
  });

  return (
    <div>
      <input {...getInputProps({ 'aria-label': t('Files') })} />
      <DropZone
        {...getRootProps({ role: 'button', ...list.errorProps })}
        data-add-item
        $isActive={isDragActive}
      >
        <Message
          text={t('<0>Drop your files here </0><1>or click here to select</1>')}
          slots={[<b key="0" />, <small key="1" />]}
        />
      </DropZone>
      <ErrorLine {...list} />
      <DraggableList
        list={list}
        maxHeight={250}
        renderItem={(entry, index) => (
          <FileItem entry={entry} name={`files.${index}`} onRetry={() => upload(entry)} />
        )}
      />
    </div>
  );
}
