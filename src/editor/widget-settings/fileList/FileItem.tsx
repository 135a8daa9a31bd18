/** One row of the dialog's file list, while its file is uploaded and afterwards. `name` is the entry's path. */
import { styled } from 'styled-components';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ErrorLine, FieldErrorMessage } from '../fields/FieldErrorMessage';
import { NARROW } from '../layout/frame';
import type { FileEntry } from './FileEntry';
import { FileTypeField } from './FileTypeField';
import { t } from './fileListConfigMessages';

export const FileItem = ({ name }: { name: string }) => (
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

interface PendingFileItemProps {
  name: string;
  entry: FileEntry;
  onRetry: () => void;
}

export function PendingFileItem({ name, entry, onRetry }: PendingFileItemProps) {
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

const Fields = styled.div`
  display: grid;
  flex: 1;
  grid-template-columns: minmax(0, 1fr) 100px;
  min-width: 0;
  padding-bottom: 12px;

  ${NARROW} {
    grid-template-columns: minmax(0, 1fr);

    && input {
      height: 32px;
    }
  }
`;

const Name = styled(ConfigTextField)`
  font-weight: 600;
`;

const Detail = styled(ConfigTextField)`
  color: var(--text-secondary);
  font: var(--font-meta);
`;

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

const Status = styled.div`
  flex: 1;
  min-width: 0;
  padding: 13px 0;
  overflow-wrap: anywhere;
`;

const Retry = styled.button`
  flex: none;
  margin-top: 4px;
`;
