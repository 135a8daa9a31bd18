/** Properties of the news slider's view. */
export const NewsSourceType = { NEWSPAGE: 'newspage', CHANNEL: 'channel' } as const;
export type NewsSourceType = (typeof NewsSourceType)[keyof typeof NewsSourceType];

export const NewsSliderLayout = { GRADIENT: 'gradient', OVERLAY: 'overlay' } as const;
export type NewsSliderLayout = (typeof NewsSliderLayout)[keyof typeof NewsSliderLayout];

export const NewsSliderEffect = { FADE: 'fade', SLIDE: 'slide', COVERFLOW: 'coverflow' } as const;
export type NewsSliderEffect = (typeof NewsSliderEffect)[keyof typeof NewsSliderEffect];

export interface NewsSliderProps {
  sourceID?: string;
  sourceType?: NewsSourceType;
  /** For news pages: "posts", or any other value for the posts grouped by channel. */
  feedType?: string;
  layout?: NewsSliderLayout;
  effect?: NewsSliderEffect;
  limit?: number;
  offset?: number;
  autoplay?: boolean;
  /** Interval between automatic advances, in ms. */
  speed?: number;
  loop?: boolean;
  showChannelNames?: boolean;
  showKicker?: boolean;
  showTeaser?: boolean;
  showSocialActions?: boolean;
  showDots?: boolean;
  showArrows?: boolean;
  blankslateText?: string;
  errorText?: string;
  hideIfEmpty?: boolean;
  renderStaticForSingleEntry?: boolean;
  /** Changing it reloads the posts. */
  updated?: number;
  /** The block element, from which the view finds the wrapper to hide. Undefined in the editor. */
  block?: HTMLElement;
}
