/** Icons of the audio player and the PDF viewer. */
import { type InlineIconProps, Outline } from './Drawing';

/**
 * `side` sets the view box and also scales the path, here by 285.4 / 256, about 1.115. The two
 * cancel out, so the shape fills the same part of the icon as with the default side.
 */
export const PlayIcon = (props: InlineIconProps) => (
  <Outline outline="play" side={285.4} description={we.i18n.get('icons.play')} {...props} />
);

export const PauseIcon = (props: InlineIconProps) => (
  <Outline outline="pause" side={285.4} description={we.i18n.get('icons.pause')} {...props} />
);

export const ZoomInIcon = (props: InlineIconProps) => (
  <Outline
    outline="zoomIn"
    side={310.42}
    fill="white"
    description={we.i18n.get('icons.zoom-in')}
    {...props}
  />
);

/**
 * Keep side and fill equal to `ZoomInIcon`, so that the pair matches.
 */
export const ZoomOutIcon = (props: InlineIconProps) => (
  <Outline
    outline="zoomOut"
    side={310.42}
    fill="white"
    description={we.i18n.get('icons.zoom-out')}
    {...props}
  />
);

export const CloseIcon = (props: InlineIconProps) => (
  <Outline outline="close" side={357} fill="white" description={we.i18n.get('icons.close')} {...props} />
);
