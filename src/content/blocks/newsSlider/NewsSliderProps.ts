/** What the news slider block hands to its view. */
export const NewsSourceType = { NEWSPAGE: 'newspage', CHANNEL: 'channel' } as const;
export type NewsSourceType = (typeof NewsSourceType)[keyof typeof NewsSourceType];

export const NewsSliderLayout = { GRADIENT: 'gradient', OVERLAY: 'overlay' } as const;
export type NewsSliderLayout = (typeof NewsSliderLayout)[keyof typeof NewsSliderLayout];

export const NewsSliderEffect = { FADE: 'fade', SLIDE: 'slide', COVERFLOW: 'coverflow' } as const;
export type NewsSliderEffect = (typeof NewsSliderEffect)[keyof typeof NewsSliderEffect];

export interface NewsSliderProps {
  sourceID?: string;
  sourceType?: NewsSourceType;
  /** For a news page: "posts", or anything else for its posts channel by channel. */
  feedType?: string;
  layout?: NewsSliderLayout;
  effect?: NewsSliderEffect;
  limit?: number;
  offset?: number;
  autoplay?: boolean;
  /** Milliseconds between automatic advances. */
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
  /** Any change loads the posts again. */
  updated?: number;
  /** The element, through which the view finds the wrapper that it hides. Absent in the editor. */
  block?: HTMLElement;
}
