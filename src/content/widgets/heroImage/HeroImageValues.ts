/** The settings and texts of a hero image. Numbers read from markup are strings. */
import type { Markup } from '~/foundation/app/markup';
import type { WidgetValues } from '../ContentWidget';

export interface HeroImageValues extends WidgetValues {
  headingContent?: Markup;
  descriptionContent?: Markup;
  backgroundImageUrl?: string;
  /** In percent: the horizontal position that stays visible on narrow screens. */
  mobileZone?: string | number;
  cropOriginX?: string | number;
  cropOriginY?: string | number;
  cropWidth?: string | number;
  cropHeight?: string | number;
  backgroundOverlayColor?: string;
  backgroundOverlayOpacity?: string;
  /** A number, optionally with "px", or with "%" of the window's height. */
  fixedHeightMobile?: string;
  fixedHeightDesktop?: string;
}
