/** The content of the dialog to crop a widget's image. */
import { useRef } from 'react';
import { styled } from 'styled-components';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { commonConfigMessages, createTranslator } from '../common/messages';
import {
  BaseActionButton,
  BaseConfigFooter,
  BaseConfigTitle,
  BaseConfigWrapper,
  NARROW,
} from '../layout/frame';
import { ImageCropper } from './ImageCropper';

/**
 * Lets the user choose a crop and hands it over only when OK is pressed. The cropper reports each
 * change of the area, the latest report is kept in a ref, and Cancel leaves it unused. Neither
 * button closes the dialog by itself; that is up to the two callbacks.
 */
interface CropModalContentProps {
  fileUrl: string;
  cropInfo?: ImageCrop;
  aspectRatio: number;
  onSave(crop: ImageCrop): void;
  onCancel(): void;
}

const t = createTranslator(commonConfigMessages);

export function CropModalContent({
  fileUrl,
  cropInfo,
  aspectRatio,
  onSave,
  onCancel,
}: CropModalContentProps) {
  // A ref is enough because nothing rendered depends on the crop, and state would rerender the
  // dialog on each movement. It stays undefined until the cropper reports an area, and until then
  // OK does nothing.
  const latest = useRef<ImageCrop>(undefined);
  return (
    <Wrapper>
      <BaseConfigTitle>{we.i18n.get('CropView.title')}</BaseConfigTitle>
      <ImageCropper
        fileUrl={fileUrl}
        cropInfo={cropInfo}
        aspect={aspectRatio}
        showGrid={false}
        zoomSpeed={0.2}
        onCrop={crop => {
          latest.current = crop;
        }}
      />
      <Footer>
        <BaseActionButton onClick={onCancel}>{t('Cancel')}</BaseActionButton>
        <BaseActionButton $primary onClick={() => latest.current && onSave(latest.current)}>
          {t('OK')}
        </BaseActionButton>
      </Footer>
    </Wrapper>
  );
}

/**
 * The cropper gets the height left over by title and footer, and `minmax(0, 1fr)` lets it shrink
 * instead of pushing the buttons out. In a window 400px high, 70vh would be 280px, so the minimum
 * of 320px applies.
 */
const Wrapper = styled(BaseConfigWrapper)`
  display: grid;
  grid-template: auto minmax(0, 1fr) auto / minmax(0, 1fr);
  gap: 16px;
  width: 70vw;
  height: max(70vh, 320px);
  padding: 0;

  ${NARROW} {
    width: auto;
  }
`;

/**
 * Reduces the grid's 16px gap above the buttons to 8px.
 */
const Footer = styled(BaseConfigFooter)`
  margin-top: -8px;
`;
