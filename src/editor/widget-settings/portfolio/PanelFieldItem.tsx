/** A panel in the portfolio's dialog: image, title and link. */
import { styled } from 'styled-components';
import { urlTransform } from '~/content/widgets/portfolio/Portfolio';
import { Icon } from '~/ui/icons/Icon';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { cssUrl } from '~/ui/util/inertHtml';
import { Message } from '../common/Message';
import { ConfigTextField } from '../fields/ConfigTextField';
import { DropZone } from '../fields/DropZone';
import { ErrorMessageContainer, FieldErrorMessage } from '../fields/FieldErrorMessage';
import { useListField } from '../fields/useListField';
import { useKeptFocus } from '../form/useKeptFocus';
import { ImageActions } from '../image/ImageActions';
import { RunningUpload } from '../image/RunningUpload';
import { useImageUpload } from '../image/useImageUpload';
import { NARROW } from '../layout/frame';
import type { PortfolioPanelEntry } from './PortfolioConfigValues';
import { t } from './portfolioConfigMessages';

const aspectRatio = MediaServerImage.RATIO_16_9;

export function PanelFieldItem({ panel, index }: { panel: PortfolioPanelEntry; index: number }) {
  const { id, imageUrl, cropInfo, isUploading } = panel;
  const list = useListField<PortfolioPanelEntry>('panels');
  // By id, because the panel may be moved or removed during the upload.
  const update = (changes: Partial<PortfolioPanelEntry>) => list.update(id, changes);
  const { getRootProps, getInputProps, isDragActive, isRejected, cancelUpload } = useImageUpload({
    aspectRatio,
    onUploading: state => update({ isUploading: state }),
    onUploaded: (url, crop) => update({ imageUrl: url, cropInfo: crop }),
  });

  const renderDropZone = () => (
    <>
      <input {...getInputProps({ 'aria-label': t('Add image') })} />
      <SmallDropZone {...getRootProps({ role: 'button' })} $isActive={isDragActive}>
        <Icon name="picture" />
        <small>{t('Add image')}</small>
      </SmallDropZone>
    </>
  );

  const renderPreview = (url: string) => (
    <Box style={{ backgroundImage: cssUrl(urlTransform(cropInfo, url)) }}>
      <ImageActions
        size={25}
        aspectRatio={aspectRatio}
        fileUrl={url}
        cropInfo={cropInfo}
        onCrop={crop => update({ cropInfo: crop })}
        onRemove={() => update({ imageUrl: undefined, cropInfo: undefined })}
      />
    </Box>
  );

  const renderUpload = () => (
    <Box>
      <RunningUpload onCancel={cancelUpload} />
    </Box>
  );

  return (
    <Row>
      <ImageArea {...useKeptFocus()}>
        {isUploading ? renderUpload() : imageUrl ? renderPreview(imageUrl) : renderDropZone()}
        <FieldErrorMessage name={`panels.${index}.isUploading`} />
        {isRejected && (
          <Message
            text={t('<0>Unsupported file, please select another file</0>')}
            slots={[<ErrorMessageContainer key="0" />]}
          />
        )}
      </ImageArea>
      <Texts>
        <ConfigTextField name={`panels.${index}.title`} placeholder={t('Panel title')} autoComplete="off" />
        <ConfigTextField
          name={`panels.${index}.url`}
          inputMode="url"
          aria-label={we.i18n.get('Url')}
          placeholder={t('https://www.example.com')}
        />
      </Texts>
    </Row>
  );
}

const Row = styled.div`
  display: grid;
  flex: 1;
  grid-template-columns: 180px minmax(0, 1fr);
  align-items: start;
  gap: 8px;
  padding-bottom: 20px;

  ${NARROW} {
    grid-template-columns: minmax(0, 1fr);
  }
`;

const ImageArea = styled.div`
  width: 180px;
  outline: none;
`;

const Box = styled.div`
  position: relative;
  height: 101px;
  border-radius: var(--radius-field);
  background: var(--ground) center / cover;
`;

const SmallDropZone = styled(DropZone)`
  height: 101px;
  color: var(--text-secondary);
  font-size: 24px;
`;

const Texts = styled.div`
  display: grid;
  gap: 5px;
`;
