/** The crop and remove buttons in the corner of an image's preview. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';
import { keepFocus } from '../layout/ConfigDialogFooter';
import { type CropOptions, useCropModal } from './useCropModal';

/**
 * Overlays an image's preview with two buttons: one opens the crop dialog, the other calls
 * `onRemove`. The crop options go unchanged to `useCropModal`, which holds the open state and
 * renders the dialog's content. The modal is mounted only while that state is set, so each opening
 * starts with a fresh cropper. The container and the button style are exported, and the overlay of
 * a running upload uses them too.
 */
interface ImageActionsProps extends CropOptions {
  /** Size of each button in pixels. */
  size: number;
  onRemove(): void;
}

export function ImageActions({ size, onRemove, ...options }: ImageActionsProps) {
  const { showCropModal, handleCrop, onAfterClose, renderCropModalContent } = useCropModal(options);
  // The icon scales with the button but is at least 16px: a size of 36 gives 20px, while a size of
  // 24 gives 16px instead of 13.3px.
  const button = (label: string) => ({
    type: 'button' as const,
    title: label,
    'aria-label': label,
    style: { width: size, height: size, fontSize: Math.max(size / 1.8, 16) },
  });
  return (
    <>
      <Actions>
        <Action {...button(we.i18n.get('CropView.title'))} onClick={handleCrop}>
          <Icon name="croppingIcon" />
        </Action>
        <Remove
          {...button(we.i18n.get('widgets.config.common.remove-image'))}
          onMouseDown={keepFocus}
          onClick={onRemove}
        >
          <Icon name="trash" />
        </Remove>
      </Actions>
      {showCropModal && <ModalHost render={renderCropModalContent} onAfterClose={onAfterClose} />}
    </>
  );
}

/**
 * The preview around it has to be positioned, otherwise the corner is that of a more distant
 * ancestor.
 */
export const Actions = styled.div`
  position: absolute;
  top: 6px;
  right: 6px;
  display: flex;
  gap: 6px;
`;

/**
 * On touch screens the minimum of 40px wins over a smaller inline width or height, such as the
 * 36px of the upload's cancel button.
 */
export const Action = styled.button`
  display: grid;
  place-items: center;
  border-radius: 6px;
  background: var(--card);
  box-shadow: var(--shadow);
  line-height: 1;

  @media (pointer: coarse) {
    min-width: 40px;
    min-height: 40px;
  }

  &:hover {
    background: var(--hover);
  }
`;

const Remove = styled(Action)`
  color: var(--red);
`;
