/** The view of a file list. Each row stores its file in attributes, from which the list is saved again. */
import { css, styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { useRenderMark } from '../useRenderMark';
import { getFileTypeStyle } from './FileTypeStyles';
import { formatFileListDate } from './fileListDates';
import type { FileListItem } from './fileListItems';

export interface FileListProps {
  files: FileListItem[];
  showHeading?: boolean;
  isInEditor?: boolean;
}

const part = (suffix: string) => `ui-commons__file-list-widget__${suffix}`;

export function FileListView({ files, showHeading, isInEditor = false }: FileListProps) {
  useRenderMark('render_file_list_widget', !isInEditor);
  return (
    <Wrapper className={part('widget-wrapper')}>
      {showHeading && <FileListHeading />}
      {files.length ? (
        // biome-ignore lint/a11y/useSemanticElements: a "ul" would be taken for the stored list
        <div role="list">
          {files.map((file, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: files have no ids, and the list never changes
            <FileListRow key={index} file={file} isInEditor={isInEditor} />
          ))}
        </div>
      ) : (
        <NoFiles className={part('no-files')}>{we.i18n.get('widgets.file-list.no-files')}</NoFiles>
      )}
    </Wrapper>
  );
}

const FileListHeading = () => (
  <Heading className={part('heading')}>
    <IconCell className={part('heading-file-icon')}>
      <Badge name="page" />
    </IconCell>
    <Texts className={part('heading-title-description')}>{we.i18n.get('widgets.file-list.title-desc')}</Texts>
    <Meta>
      <DateCell className={part('heading-date')}>{we.i18n.get('widgets.file-list.date')}</DateCell>
      <Download className={part('heading-download')} />
    </Meta>
  </Heading>
);

function FileListRow({ file, isInEditor }: { file: FileListItem; isInEditor: boolean }) {
  const { name, type, description, date, url } = file;
  const { background, color, icon } = getFileTypeStyle(type);
  const link = url && !isInEditor && { as: 'a', href: url, target: '_blank', rel: 'noopener noreferrer' };
  return (
    <Item role="listitem">
      <Row
        {...link}
        className={part('file-row')}
        data-filelist-item=""
        data-filelist-type={type}
        data-filelist-url={url}
      >
        <IconCell className={part('file-type-icon-wrapper')}>
          <Badge name={icon} style={{ background, color }} />
        </IconCell>
        <Texts className={part('name-and-description')}>
          <Name className={part('name')} data-filelist-name="" aria-label={name} $lines={isInEditor ? 0 : 2}>
            {name}
          </Name>
          <Description
            className={part('description')}
            data-filelist-description=""
            aria-label={description}
            $lines={isInEditor ? 0 : 3}
          >
            {description}
          </Description>
        </Texts>
        <Meta className={part('date-updated-and-download')}>
          <DateCell className={part('date-updated')} data-filelist-date={date}>
            {formatFileListDate(date)}
          </DateCell>
          <Download className={part('download')}>{url && <Icon name="download" />}</Download>
        </Meta>
      </Row>
    </Item>
  );
}

const Wrapper = styled.div`
  display: flex;
  flex-direction: column;
  margin-block: -8px;
  font: 15px / 21px var(--font);
`;

const NoFiles = styled.div`
  padding: 12px 0;
  color: var(--text-secondary);
`;

const Item = styled.div`
  & + & {
    border-top: 1px solid var(--hairline);
  }
`;

const Row = styled.div`
  display: flex;
  align-items: center;
  min-height: 45px;
  padding: 10px 0;
  color: var(--text);

  &&& {
    text-decoration: none;
  }

  @container column (width < 240px) {
    flex-wrap: wrap;
    row-gap: 6px;
  }
`;

const Heading = styled(Row)`
  padding: 6px 0;
  border-bottom: 1px solid var(--hairline);
  color: var(--text-tertiary);
  font: 600 13px / 18px var(--font);
`;

const IconCell = styled.div`
  flex: 0 0 50px;

  @container column (width < 240px) {
    ${Heading} > & {
      display: none;
    }
  }
`;

const Badge = styled(Icon)`
  && {
    display: grid;
    place-content: center;
    width: 36px;
    height: 36px;
    border-radius: var(--radius-field);
    font-size: 20px;
    font-weight: 400;
  }
`;

const Texts = styled.div`
  flex: 1;
  min-width: 0;
  overflow-wrap: anywhere;

  @container column (width < 240px) {
    flex-basis: 100%;
  }
`;

const clamp = ({ $lines }: { $lines: number }) =>
  $lines > 0 &&
  css`
    display: -webkit-box;
    overflow: hidden;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: ${$lines};
  `;

const Name = styled.div<{ $lines: number }>`
  ${clamp}
  font-weight: 700;

  @media (min-width: 601px) {
    a:hover & {
      text-decoration: underline;
    }
  }
`;

const Description = styled.div<{ $lines: number }>`
  ${clamp}
  color: var(--text-secondary);
  font-size: 14px;
`;

const Meta = styled.div`
  display: flex;
  flex: 0 0 150px;
  align-items: center;

  :is(.column-50, .column-33, .column-25) & {
    display: none;
  }

  @media (max-width: 1400px) {
    .column-66 & {
      display: none;
    }
  }

  @media (max-width: 600px) {
    display: none;
  }

  @container column (width < 560px) {
    display: none;
  }
`;

const DateCell = styled.div`
  flex: 1;
  color: var(--text-tertiary);
  font-size: 13px;
  text-align: center;
`;

const Download = styled.div`
  flex: 0 0 50px;
  color: var(--branch-dark);
  font-size: 20px;
  text-align: center;
`;
