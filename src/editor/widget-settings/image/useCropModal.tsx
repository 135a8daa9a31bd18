/** State and content of the crop dialog, which opens above a settings dialog. */
import { useState } from 'react';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { CropModalContent } from './CropModalContent';

export interface CropOptions {
  aspectRatio: number;
  fileUrl: string;
  cropInfo?: ImageCrop;
  onCrop(crop: ImageCrop): void;
}

export function useCropModal({ onCrop, ...image }: CropOptions) {
  const [showCropModal, setShowCropModal] = useState(false);
  return {
    showCropModal,
    handleCrop: () => setShowCropModal(true),
    /** The modal can also be closed with Escape. */
    onAfterClose: () => setShowCropModal(false),
    renderCropModalContent: (close: () => void) => (
      <CropModalContent
        {...image}
        onCancel={close}
        onSave={crop => {
          onCrop(crop);
          close();
        }}
      />
    ),
  };
}
