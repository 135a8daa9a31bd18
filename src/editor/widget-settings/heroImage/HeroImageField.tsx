/** The field for the hero image: a drop zone, the upload progress, or the cropped image with its mobile zone. */
import { styled } from 'styled-components';
import { heroImageValueUtil } from '~/content/widgets/heroImage/heroImageValueUtil';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { Message } from '../common/Message';
import { DropZone } from '../fields/DropZone';
import { ErrorLine, ErrorMessageContainer } from '../fields/FieldErrorMessage';
import { useField, useFormValues } from '../form/useField';
import { useKeptFocus } from '../form/useKeptFocus';
import { ImageActions } from '../image/ImageActions';
import { RunningUpload } from '../image/RunningUpload';
import { useImageUpload } from '../image/useImageUpload';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { HERO_ASPECT_RATIO, type HeroImageConfigValues } from './HeroImageConfigValues';
import { t } from './heroImageConfigMessages';
import { ImageSliderField } from './ImageSlider';

/**
 * Without a crop, the URL is used as it is.
 */
const urlTransform = (crop: ImageCrop | undefined, url: string) =>
  crop ? MediaServerImage.resizeImage(url, { cMode: 'crop', ...crop }) : url;

/**
 * Shows one of three views, chosen from the form values: `isUploading` and `fileUrl` decide, and
 * the upload hook's callbacks change both. There is no separate view state to keep in step with
 * them.
 */
export function HeroImageField() {
  const file = useField<string>('fileUrl');
  const crop = useField<ImageCrop>('cropInfo');
  const uploading = useField<true>('isUploading');
  // Subscribes to all form values, so the preview follows the overlay colour while it is edited in
  // its own row.
  const { overlayColor, backgroundOverlayOpacity } = useFormValues<HeroImageConfigValues>();
  const { getRootProps, getInputProps, isDragActive, isRejected, cancelUpload } = useImageUpload({
    aspectRatio: HERO_ASPECT_RATIO,
    onUploading: uploading.setValue,
    // The order matters because removing an image clears only `fileUrl` and leaves its crop
    // behind. Setting the crop first replaces that leftover before the new URL arrives, so the new
    // image is not combined with the crop of the previous one.
    onUploaded(url, cropInfo) {
      crop.setValue(cropInfo);
      file.setValue(url);
    },
  });

  // The error attributes go to the drop zone because it is the control here: after a failed
  // submit, the form looks for `aria-invalid` to place the focus. A rejected file is reported
  // separately, as it is a state of the upload hook and not an error of the form value.
  const renderDropZone = () => (
    <>
      <input {...getInputProps({ 'aria-label': t('Image') })} />
      <DropZone {...getRootProps({ role: 'button', ...file.errorProps })} $isActive={isDragActive}>
        <Message
          text={t('<0>Drop your image here </0><1>or click here to select one</1>')}
          slots={[<b key="0" />, <small key="1" />]}
        />
        {isRejected && (
          <Message
            text={t('<0>Unsupported file, please select another file</0>')}
            slots={[<ErrorMessageContainer key="0" />]}
          />
        )}
      </DropZone>
      <ErrorLine {...file} />
    </>
  );

  // Shows the error of `isUploading`, not that of `fileUrl`, whose message belongs to the drop
  // zone.
  const renderUpload = () => (
    <>
      <LoadingBox>
        <RunningUpload onCancel={cancelUpload} />
      </LoadingBox>
      <ErrorLine {...uploading} />
    </>
  );

  // The slider gets the cropped image, so its percentage refers to the visible part, while
  // `ImageActions` gets the uncropped URL together with the crop. Removing sets only `fileUrl` to
  // undefined, which is enough to bring back the drop zone.
  const renderMobileZone = (fileUrl: string) => (
    <ConfigFormRow twoLines label={t('Mobile zone')} hint={getMobileZoneHint()}>
      <Preview>
        <ImageSliderField
          name="mobileZonePercentage"
          backgroundImageUrl={urlTransform(crop.value, fileUrl)}
          overlayColor={overlayColor}
          overlayOpacity={heroImageValueUtil.toOverlayOpacity(backgroundOverlayOpacity)}
        />
        <ImageActions
          size={36}
          aspectRatio={HERO_ASPECT_RATIO}
          fileUrl={fileUrl}
          cropInfo={crop.value}
          onCrop={crop.setValue}
          onRemove={() => file.setValue(undefined)}
        />
      </Preview>
    </ConfigFormRow>
  );

  // A running upload takes precedence over a stored file. `Area` stays mounted while the views
  // replace each other, which lets `useKeptFocus` notice that the focused control has disappeared
  // and focus one in the new view, such as the slider with its `tabIndex` of 0.
  return (
    <Area {...useKeptFocus()}>
      {uploading.value ? renderUpload() : file.value ? renderMobileZone(file.value) : renderDropZone()}
    </Area>
  );
}

/**
 * The accessible name is a separate text, because the visible one contains numbered placeholders.
 */
const getMobileZoneHint = () => ({
  content: (
    <b>
      <Message
        text={t(
          'Move the slider to<0/>select the area of the<1/>image that needs to<2/>be visible on all devices,<3/>including small displays',
        )}
      />
    </b>
  ),
  ariaLabel: t(
    'Hint: Move the slider to select the area of the image that needs to be visible on all devices, including small displays',
  ),
});

/**
 * The area itself receives the focus if a view has no control to take it, and should not show a
 * focus ring then.
 */
const Area = styled.div`
  margin-bottom: 16px;
  outline: none;
`;

const LoadingBox = styled.div`
  position: relative;
  height: 125px;
  border-radius: var(--radius-field);
  background: var(--ground);
`;

const Preview = styled.div`
  position: relative;
  width: 100%;
`;
