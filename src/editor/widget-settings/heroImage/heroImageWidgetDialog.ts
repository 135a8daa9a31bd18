/** The hero image widget's dialog. */
import type { WidgetDialog } from '../common/WidgetDialog';
import { getCropInfo, loadImageSize } from '../image/cropInfo';
import { HeroImageConfigDialog } from './HeroImageConfigDialog';
import { HERO_ASPECT_RATIO, type HeroImageConfigValues } from './HeroImageConfigValues';

/**
 * Connects the hero image's form with the stored widget: `prepareValues` supplies a crop where one
 * is missing, and `toWidgetValues` renames the form's values and splits the crop into four
 * numbers.
 */
export const heroImageWidgetDialog: WidgetDialog<HeroImageConfigValues> = {
  Dialog: HeroImageConfigDialog,
  keepsWrapperContent: true,
  /** Older markup has no crop. If the image's size cannot be determined, it stays undefined. */
  async prepareValues({ initialValues: { fileUrl, cropInfo } = {} }) {
    // Without an image there is nothing to measure, and a stored crop must not be replaced by the
    // centred one.
    if (!fileUrl || cropInfo) return {};
    const size = await loadImageSize(String(fileUrl)).catch(() => undefined);
    // With a ratio of 3, a 1200 x 900 image would get x 0, y 250, width 1200 and height 400.
    return { cropInfo: size && getCropInfo(size, HERO_ASPECT_RATIO) };
  },
  // Without a crop, the four crop values are undefined.
  toWidgetValues: ({ fileUrl, cropInfo, overlayColor, mobileZonePercentage }) => ({
    cropOriginX: cropInfo?.x,
    cropOriginY: cropInfo?.y,
    cropWidth: cropInfo?.width,
    cropHeight: cropInfo?.height,
    backgroundImageUrl: fileUrl,
    backgroundOverlayColor: overlayColor,
    mobileZone: mobileZonePercentage,
  }),
};
