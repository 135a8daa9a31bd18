/** Values of the hero image's dialog. */
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { WidgetConfigIds } from '../common/WidgetConfigIds';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';

export const HERO_ASPECT_RATIO = WidgetConfigIds.heroImageAspectRatio;

export interface HeroImageConfigValues extends WidgetSettingsValues {
  fileUrl?: string;
  cropInfo?: ImageCrop;
  /** From the left edge of the cropped image. */
  mobileZonePercentage: number;
  overlayColor?: string;
  /** Only displayed; the dialog has no field for it. */
  backgroundOverlayOpacity?: string;
  isUploading?: true;
}
