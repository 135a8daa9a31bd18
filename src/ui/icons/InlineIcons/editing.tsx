/** Icons of the content editor: a widget's menu, image fields, lists and option cards. */
import { Drawing, type InlineIconProps, Lines, Outline } from './Drawing';

/** Dashed if the content is not on a card. */
export const CardIcon = ({ on = false, ...props }: InlineIconProps & { on?: boolean }) => (
  <Drawing width={26} height={23} viewBox="0 0 30 40" description={we.i18n.get('icons.card')} {...props}>
    <rect
      x="2"
      y="2"
      width="26"
      height="36"
      rx="4"
      fill="transparent"
      stroke="white"
      strokeWidth="2"
      strokeDasharray={on ? undefined : '3 3'}
    />
  </Drawing>
);

/**
 * The white fill replaces the `currentColor` of `Outline`, so the icon does not follow the text
 * colour. As in the other icons here, the props come last, so a caller can change size and fill.
 */
export const EditIcon = (props: InlineIconProps) => (
  <Outline outline="edit" width={20} height={20} fill="white" {...props} />
);

/**
 * Without a fill of its own, it takes the text colour of its surroundings.
 */
export const DeleteIcon = (props: InlineIconProps) => (
  <Outline outline="trash" width={18} height={18} {...props} />
);

/**
 * Shares its outline with `DesktopDeviceIcon`, so a change to that shape affects both.
 */
export const VisibilityDesktopMark = (props: InlineIconProps) => (
  <Outline outline="desktop" width={20} height={20} fill="white" {...props} />
);

export const VisibilityMobileMark = (props: InlineIconProps) => (
  <Outline outline="mobile" width={20} height={20} fill="white" {...props} />
);

export const GroupsIcon = (props: InlineIconProps) => (
  <Outline outline="groups" width={24} height={24} fill="white" {...props} />
);

/**
 * The box is wider than the square view box. The browser fits the whole drawing in, so it appears
 * 23 pixels wide, with 5 free pixels on either side.
 */
export const DesktopDeviceIcon = (props: InlineIconProps) => (
  <Outline outline="desktop" width={33} height={23} {...props} />
);

export const MobileDeviceIcon = (props: InlineIconProps) => (
  <Outline outline="mobile" width={33} height={23} {...props} />
);

/**
 * The 20-unit grid is shown at 26 pixels, 1.3 times its size, so the lines are about 1.6 pixels
 * thick. The circle stays hollow because the svg element has no fill.
 */
export const AddItemIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <circle cx="10" cy="10" r="7.5" />
    <path d="M10 6.8v6.4M6.8 10h6.4" />
  </Lines>
);

/** A button within the content of a phone's page. */
export const AnchoredOnPageIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <rect x="4.5" y="2" width="11" height="16" rx="2" />
    <path d="M7 5.5h6M7 14.5h6" />
    <rect x="7" y="8.2" width="6" height="3.4" rx="1.7" />
  </Lines>
);

/** A round button that floats above a phone's page. */
export const HoversAsOverlayIcon = (props: InlineIconProps) => (
  <Lines {...props}>
    <path d="M15.5 10V4a2 2 0 0 0-2-2h-7a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2H10" />
    <path d="M7 5.5h6M7 8.5h6M7 11.5h2.5" />
    <circle cx="14.5" cy="14.5" r="3" />
  </Lines>
);

/**
 * Has the same box as `MinusIcon`, so that swapping the two does not move the layout.
 */
export const PlusIcon = (props: InlineIconProps) => (
  <Outline outline="plus" width={24} height={24} {...props} />
);

export const MinusIcon = (props: InlineIconProps) => (
  <Outline outline="minus" width={24} height={24} {...props} />
);

/**
 * Two right angles that cross at (14, 14) and (40, 40) and so frame a square of 26 units. The
 * round ends add half the stroke width, 2.5, to each line: they reach from 1.5 to 52.5 and are not
 * cut off by the view box. The text is looked up on rendering, so importing the module does not
 * need it yet.
 */
export const CropIcon = (props: InlineIconProps) => (
  <Drawing
    width={54}
    height={54}
    viewBox="0 0 54 54"
    fill="none"
    description={we.i18n.get('icons.crop')}
    {...props}
  >
    <path
      className="accent-stroke"
      d="M14 4v36h36M4 14h36v36"
      stroke="#333"
      strokeWidth="5"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Drawing>
);

/** Marks a setting that has an explanation. */
export const HintIcon = (props: InlineIconProps) => <Outline outline="hint" {...props} />;

export const ChevronIcon = (props: InlineIconProps) => <Outline outline="chevron" {...props} />;

export const CheckmarkIcon = (props: InlineIconProps) => <Outline outline="checkmark" {...props} />;

/**
 * Does not use `Lines`, as its grid is 17 × 18. The height decides the scale, 26 / 18 or about
 * 1.44, which is also the line thickness in pixels, since the default stroke width is 1.
 */
export const DocumentIcon = (props: InlineIconProps) => (
  <Drawing width={26} height={26} viewBox="0 0 17 18" fill="none" {...props}>
    <path
      className="accent-stroke"
      d="M10 1.5H4a1.5 1.5 0 0 0-1.5 1.5v12A1.5 1.5 0 0 0 4 16.5h9a1.5 1.5 0 0 0 1.5-1.5V6zM10 1.5V6h4.5M5.5 9.5h6M5.5 12.5h6"
      stroke="#464B50"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Drawing>
);

/**
 * The colours are fixed and there is no accent class, so the picture looks the same in every
 * surrounding. Later shapes cover earlier ones, so the white base must come first. The outline of
 * the hills runs on half units, from 0.5 to 97.5, so that its stroke of 1 ends exactly at the
 * edge.
 */
export const PlaceholderPicture = (props: InlineIconProps) => (
  <Drawing width={98} height={97} viewBox="0 0 98 97" fill="none" {...props}>
    <rect width="98" height="97" rx="6" fill="white" />
    <path d="M10 12h78v8H10zM10 26h52v8H10z" fill="#F5F5F5" />
    <path
      d="M.5 74l27-24 20 17 18-13 32 23v14a5.5 5.5 0 0 1-5.5 5.5H6A5.5 5.5 0 0 1 .5 91z"
      fill="#E5E5E5"
      stroke="#D9D9D9"
    />
    <circle cx="74" cy="42" r="6" fill="#99DBFF" />
  </Drawing>
);
