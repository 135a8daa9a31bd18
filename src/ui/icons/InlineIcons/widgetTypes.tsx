/** An icon for each type of content that editors can add to a page. */
import { type InlineIconProps, Lines } from './Drawing';

/**
 * The lines of length 0.01 show as dots, because their round ends are drawn around almost no
 * length. The lower two text lines stop at 10 and 9.5 to stay clear of the circle, which begins at
 * 11.5.
 */
export const FileListWidgetIcon = (props: InlineIconProps) => (
  <Lines description={we.i18n.get('icons.file-list')} {...props}>
    <path d="M3 4h.01M3 8h.01M3 12h.01M3 16h.01M6 4h11M6 8h11M6 12h4M6 16h3.5" />
    <circle cx="15" cy="14.5" r="3.5" />
    <path d="M15 13v3M13.5 14.5h3" />
  </Lines>
);

/**
 * The shoulders run from 5.8 to 14.2, so they are centred below the head at 10.
 */
export const UserProfileWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2.5" y="3" width="15" height="14" rx="2" />
    <circle cx="10" cy="8.3" r="2.3" />
    <path d="M5.8 14.2c.8-1.8 2.3-2.7 4.2-2.7s3.4.9 4.2 2.7" />
  </Lines>
);

/**
 * The second part of the path is the dot of the "i", again a line of length 0.01.
 */
export const InfoboxWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2.5" y="3.5" width="15" height="13" rx="2" />
    <path d="M10 9.5v3.8M10 6.8h.01" />
  </Lines>
);

export const StaticContentWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <path d="M3 4.5h9M3 8.5h14M3 12h14M3 15.5h10" />
  </Lines>
);

/**
 * The tip of each arrow is at the height of its line: 4.5, 10 and 15.5.
 */
export const LinkListWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <path d="M3 4.5h9M3 10h9M3 15.5h9M15 3l1.5 1.5L15 6M15 8.5l1.5 1.5-1.5 1.5M15 14l1.5 1.5L15 17" />
  </Lines>
);

/**
 * Margins of 3, tiles of 6 and a gap of 2 add up to the 20 units of the grid.
 */
export const LinkTilesWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="3" y="3" width="6" height="6" rx="1.2" />
    <rect x="11" y="3" width="6" height="6" rx="1.2" />
    <rect x="3" y="11" width="6" height="6" rx="1.2" />
    <rect x="11" y="11" width="6" height="6" rx="1.2" />
  </Lines>
);

export const HeroImageWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2" y="4" width="16" height="12" rx="2" />
    <path d="M2.5 14.2l4-4 3.2 3.2 3-3 4.8 4.4" />
    <circle cx="13.2" cy="7.3" r="1" />
  </Lines>
);

/**
 * An open panel with its heading, arrow and text; the single line below stands for a closed one.
 */
export const AccordionWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2.5" y="3" width="15" height="9" rx="1.5" />
    <path d="M5 6h5M13 5.4l1.2 1.2 1.2-1.2M5 9h8" />
    <path d="M3 16.5h14" />
  </Lines>
);

/**
 * The radius is half the height, which makes the ends full semicircles.
 */
export const ButtonWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2" y="6" width="16" height="8" rx="4" />
    <path d="M6.5 10h7" />
  </Lines>
);

/**
 * The strokes at 2 and 18 hint at the neighbouring slides, and the three dots are centred on 10.
 */
export const NewsStageWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="5" y="3.5" width="10" height="9.5" rx="1.5" />
    <path d="M2 5.5v5.5M18 5.5V11M7.5 16.5h.01M10 16.5h.01M12.5 16.5h.01" />
  </Lines>
);

/**
 * The second card and its line repeat the first, 8 units lower; move them together.
 */
export const NewsFeedWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="3" y="3" width="14" height="6" rx="1.5" />
    <rect x="3" y="11" width="14" height="6" rx="1.5" />
    <path d="M5.8 6h5M5.8 14h5" />
  </Lines>
);

/**
 * The lines divide the frame's width of 15 into three columns of 5.
 */
export const PortfolioWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2.5" y="3.5" width="15" height="13" rx="1.5" />
    <path d="M7.5 3.5v13M12.5 3.5v13" />
  </Lines>
);

/**
 * One closed outline. The last flag before the end point of each arc decides its side: with 1, the
 * top and right arcs bulge outwards as tabs; with 0, the left one cuts inwards as a notch.
 */
export const PluginWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <path d="M4 6h3.6a2 2 0 1 1 3.8 0H15v3.6a2 2 0 1 1 0 3.8V17H4v-3.6a2 2 0 1 0 0-3.8z" />
  </Lines>
);

/**
 * The needle is symmetric around the centre (10, 10): each corner has its opposite, such as (13,
 * 7) and (7, 13).
 */
export const NavigationWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <circle cx="10" cy="10" r="7.5" />
    <path d="M13 7l-1.8 4.2L7 13l1.8-4.2z" />
  </Lines>
);

/**
 * The shoulder line is left open at 10.2 to make room for the gear. The four teeth start exactly
 * on its circle, 1.7 from the centre, so they must change with its radius.
 */
export const PersonalizationWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <circle cx="8" cy="6.3" r="3" />
    <path d="M2.5 16.5c.6-3.2 2.7-5 5.5-5 .8 0 1.5.1 2.2.4" />
    <circle cx="14.6" cy="14" r="1.7" />
    <path d="M14.6 10.6v1.7M14.6 15.7v1.7M11.2 14h1.7M16.3 14H18" />
  </Lines>
);

/**
 * The sheet's outline is open at the top right, where the pencil crosses it.
 */
export const CreatePostWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <path d="M16.5 10v5a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 15V5A1.5 1.5 0 0 1 5 3.5h5" />
    <path d="M8 12V9.7L14.7 3 17 5.3 10.3 12z" />
  </Lines>
);

export const AnimationWidgetIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="2.5" y="4" width="15" height="12" rx="1.5" />
    <path d="M8.5 7.5v5l4-2.5z" />
  </Lines>
);

/** Externally defined types provide their own image. */
export const ExternalIconImage = ({ href, height }: { href?: string; height?: number | string }) => (
  <img src={href} height={height} style={{ maxWidth: 80 }} alt="" />
);
