/** A row of the dialog's file list, during and after the upload. */
import { styled } from 'styled-components';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ErrorLine, FieldErrorMessage } from '../fields/FieldErrorMessage';
import { useKeptFocus } from '../form/useKeptFocus';
import { NARROW } from '../layout/frame';
import type { FileEntry } from './FileEntry';
import { FileTypeField } from './FileTypeField';
import { t } from './fileListConfigMessages';

/**
 * Shows one entry of the list as uploading, failed or editable. While entry.file is set,
 * PendingFile shows the progress or a retry button; once the file is gone, FileFields takes over.
 * Its inputs are bound by path, such as files.0.name, so they read and write the form and not the
 * entry prop.
 */
interface FileItemProps {
  /** The entry's path in the form. */
  name: string;
  entry: FileEntry;
  /**
   * Takes no arguments, so the parent has to bind the entry.
   */
  onRetry: () => void;
}

/**
 * The file decides here, not isUploading: a failed upload keeps its file, so the row stays pending
 * and can be retried.
 */
export const FileItem = (props: FileItemProps) => (
  <Row {...useKeptFocus()}>{props.entry.file ? <PendingFile {...props} /> : <FileFields {...props} />}</Row>
);

/**
 * Type, name, date and URL show no message of their own; their errors are gathered below the
 * inputs across the full width, so that a message does not squeeze into the 100px date column.
 */
const FileFields = ({ name }: FileItemProps) => (
  <>
    <FileTypeField name={`${name}.type`} />
    <Fields>
      <Name inline hideErrorMessage name={`${name}.name`} placeholder={t('File name')} />
      <Detail inline hideErrorMessage name={`${name}.date`} placeholder={t('Date of file')} />
      <WideDetail inline name={`${name}.description`} placeholder={t('Write a description')} />
      <WideDetail inline hideErrorMessage name={`${name}.url`} placeholder={t('File URL')} inputMode="url" />
      <Errors>
        {['type', 'name', 'date', 'url'].map(key => (
          <FieldErrorMessage key={key} name={`${name}.${key}`} />
        ))}
      </Errors>
    </Fields>
  </>
);

function PendingFile({ name, entry, onRetry }: FileItemProps) {
  // An undefined isUploading counts as failed too.
  if (!entry.isUploading)
    return (
      <>
        <Status>
          {entry.name}
          <ErrorLine error={t('File upload failed')} />
        </Status>
        <Retry type="button" className="light" onClick={onRetry}>
          {we.i18n.get('error.page.button')}
        </Retry>
      </>
    );
  // The error of url is shown here because the schema reports a running upload on that path: OK
  // pressed too early puts "Wait until the upload has finished" into this row.
  return (
    <>
      <UploadLoader>
        <LoadingIndicator />
      </UploadLoader>
      <Status>
        <span role="status">{t('Uploading {0} ...', entry.name)}</span>
        <FieldErrorMessage name={`${name}.url`} />
      </Status>
    </>
  );
}

/**
 * min-width: 0 lets the row shrink below the width of its content, so a long file name cannot
 * widen the list.
 */
const Row = styled.div`
  display: flex;
  flex: 1;
  align-items: flex-start;
  gap: 5px;
  min-width: 0;
  outline: none;
`;

/** The row keeps its height when the upload ends, so that the end of the list stays visible. */
const Content = styled.div`
  --line: 24px;

  flex: 1;
  min-width: 0;
  min-height: calc(3 * var(--line) + 12px);

  ${NARROW} {
    --line: 32px;

    min-height: calc(4 * var(--line) + 12px);
  }

  @media (pointer: coarse) {
    --line: 40px;
  }
`;

/**
 * The name and a 100px date share the first line. The doubled && raises the specificity, so that
 * this height wins over the input's own.
 */
const Fields = styled(Content)`
  display: grid;
  grid-template-columns: minmax(0, 1fr) 100px;
  padding-bottom: 12px;

  && input {
    height: var(--line);
  }

  ${NARROW} {
    grid-template-columns: minmax(0, 1fr);
  }
`;

const Name = styled(ConfigTextField)`
  font-weight: 600;
`;

const Detail = styled(ConfigTextField)`
  color: var(--text-secondary);
  font: var(--font-meta);
`;

/**
 * 1 / -1 spans however many columns there are, so it also fits the single column of the narrow
 * layout.
 */
const WideDetail = styled(Detail)`
  grid-column: 1 / -1;
`;

const Errors = styled.div`
  grid-column: 1 / -1;
  padding-left: 5px;
`;

const UploadLoader = styled.div`
  flex: none;
  width: 50px;
  height: 48px;
`;

/**
 * A file name can be one long word without a place to break, so it may break anywhere.
 */
const Status = styled(Content)`
  padding: 13px 0;
  overflow-wrap: anywhere;
`;

const Retry = styled.button`
  flex: none;
  margin-top: 4px;
`;
