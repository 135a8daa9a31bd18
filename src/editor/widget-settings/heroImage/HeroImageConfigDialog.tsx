/** The settings of a hero image: the image with its crop and mobile zone, and the overlay colour. */
import { number, string } from 'yup';
import { WidgetConfigIds } from '../common/WidgetConfigIds';
import { OptionalColorField } from '../fields/OptionalColorField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { createCropSchema } from '../image/cropInfo';
import { createUploadingSchema } from '../image/useImageUpload';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import type { HeroImageConfigValues } from './HeroImageConfigValues';
import { HeroImageField } from './HeroImageField';
import { t } from './heroImageConfigMessages';

/** Translucent, because an opaque overlay would hide the image. */
const FIRST_OVERLAY_COLOR = '#00000066';

/**
 * `fileUrl` becomes undefined when the image is removed, which `required` rejects with the upload
 * message. A `mobileZonePercentage` of 0, the left edge, is valid, because `required` on a number
 * rejects only a missing value. No range is checked here.
 */
const createSchema = () => ({
  cropInfo: createCropSchema(),
  fileUrl: string().required(t('You have to upload an image')),
  isUploading: createUploadingSchema(),
  mobileZonePercentage: number().required(),
  overlayColor: string(),
});

/**
 * A hero image without a stored mobile zone starts at 50, the middle of the image. The overlay
 * colour has no entry in `defaults`: its start value is given only to the colour field, so the
 * form value is not preset here.
 */
export function HeroImageConfigDialog(props: ConfigDialogProps<HeroImageConfigValues>) {
  // Used twice, as the visible hint and as its accessible name, since the text contains no markup.
  const sizeHint = t('The image should be in 3:1 format with a size of at least 910 x 303 pixels.');
  return (
    <ConfigDialog
      {...props}
      className={WidgetConfigIds.heroImage}
      title={t('Hero image widget')}
      defaults={{ mobileZonePercentage: 50 }}
      createSchema={createSchema}
    >
      <ConfigSection title={t('Image')} hint={{ content: sizeHint, ariaLabel: sizeHint }}>
        <HeroImageField />
        <ConfigFormRow label={t('Color overlay')}>
          <OptionalColorField name="overlayColor" withAlpha startValue={FIRST_OVERLAY_COLOR} />
        </ConfigFormRow>
      </ConfigSection>
    </ConfigDialog>
  );
}
