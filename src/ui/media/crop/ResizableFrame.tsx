/** An image with a frame that can be moved and resized with the mouse or the arrow keys. */
import { type SyntheticEvent, useState } from 'react';
import { type PercentCrop, ReactCrop } from 'react-image-crop';
import 'react-image-crop/dist/ReactCrop.css';
import { LoadFailure } from '../../widgets/controls/LoadFailure';
import { Switch } from '../../widgets/controls/Switch';
import { Loader } from '../../widgets/spinner/Loader';
import type { Size } from '../MediaServerImage';
import type { Point } from './cropData';

/**
 * Keeps the frame in source pixels, together with the image's size, and converts it to percentages
 * for ReactCrop and back after a drag. The result thus does not depend on how large the image is
 * shown. Loading, dragging and switching the ratio all end in one update function, which stores
 * the frame and reports it to the caller. Before the image has loaded, there is no frame and
 * nothing is reported.
 */
export interface ResizableFrameOptions {
  /** Height divided by width. */
  ratio?: number | 'free';
  /** The ratio used when the switch is on. */
  standardRatio?: number;
  /**
   * The switch appears only if `standardRatio` is given too.
   */
  allowRatioSwitch?: boolean;
  /** The initial frame, in source pixels. */
  pos?: Point;
  /**
   * Counts only together with `pos`; if one of them is missing, the frame starts as large as the
   * ratio permits.
   */
  size?: Size;
  onImageLoaded?: () => void;
}

interface Props extends ResizableFrameOptions {
  src: string;
  /** Called with the frame in source pixels. */
  onChange: (area: Point & Size, image: Size) => void;
}

/**
 * In pixels on the screen, unlike the areas, which are in source pixels.
 */
const MIN_FRAME_SIZE = 24;

/** The largest frame with this ratio, centred in the area. */
function fitFrame(area: Point & Size, ratio: number | 'free'): Point & Size {
  if (ratio === 'free') return area;
  // The height limits the width if the area is too flat. An area of 400 by 300 with ratio 1 gives
  // min(400, 300) = 300, so a frame of 300 by 300 at x + 50. With ratio 0.5 it gives min(400, 600)
  // = 400, so 400 by 200 at y + 50.
  const width = Math.min(area.width, area.height / ratio);
  const height = width * ratio;
  return { x: area.x + (area.width - width) / 2, y: area.y + (area.height - height) / 2, width, height };
}

/**
 * Takes a factor for each axis, since percentages refer to the width and the height separately: in
 * an image of 1000 by 500, x = 250 is 25%, but y = 250 is 50%.
 */
const scale = ({ x, y, width, height }: Point & Size, scaleX: number, scaleY: number) => ({
  x: x * scaleX,
  y: y * scaleY,
  width: width * scaleX,
  height: height * scaleY,
});

function getAriaLabels() {
  const handle = we.i18n.get('Cropbox.handle');
  return {
    cropArea: we.i18n.get('Cropbox.frame'),
    nwDragHandle: handle,
    nDragHandle: handle,
    neDragHandle: handle,
    eDragHandle: handle,
    seDragHandle: handle,
    sDragHandle: handle,
    swDragHandle: handle,
    wDragHandle: handle,
  };
}

export function ResizableFrame({ src, pos, size, standardRatio, onChange, ...options }: Props) {
  // The option is only the initial value; later the switch decides. ReactCrop expects width
  // divided by height, and therefore gets the reciprocal.
  const [ratio, setRatio] = useState(options.ratio ?? 'free');
  const [frame, setFrame] = useState<{ area: Point & Size; image: Size }>();
  const [hasFailed, setFailed] = useState(false);

  const update = (area: Point & Size, image: Size) => {
    setFrame({ area, image });
    onChange(area, image);
  };
  const onLoad = ({ currentTarget }: SyntheticEvent<HTMLImageElement>) => {
    const image = { width: currentTarget.naturalWidth, height: currentTarget.naturalHeight };
    // A given frame is used as it is, without fitting it to the ratio.
    update(pos && size ? { ...pos, ...size } : fitFrame({ x: 0, y: 0, ...image }, ratio), image);
    options.onImageLoaded?.();
  };
  const onDrag = (crop: PercentCrop) => {
    // A frame without width or height is ignored, so the last usable one stays selected and
    // reported.
    if (!frame || !crop.width || !crop.height) return;
    update(scale(crop, frame.image.width / 100, frame.image.height / 100), frame.image);
  };
  const switchRatio = (isFixed: boolean) => {
    const next = (isFixed && standardRatio) || 'free';
    setRatio(next);
    // Fits the new frame into the current one, so it never grows: 400 by 200 becomes 200 by 200
    // with ratio 1, moved 100 to the right. Switching to "free" leaves it unchanged. Before the
    // image has loaded, only the ratio is stored, and `onLoad` applies it.
    if (frame) update(fitFrame(frame.area, next), frame.image);
  };

  return (
    <>
      <div className="cropbox-stage">
        {hasFailed ? (
          <LoadFailure onRetry={() => setFailed(false)} />
        ) : (
          <ReactCrop
            crop={
              frame && { unit: '%', ...scale(frame.area, 100 / frame.image.width, 100 / frame.image.height) }
            }
            aspect={ratio === 'free' ? undefined : 1 / ratio}
            minWidth={MIN_FRAME_SIZE}
            minHeight={MIN_FRAME_SIZE}
            keepSelection
            ariaLabels={getAriaLabels()}
            onChange={(_, crop) => onDrag(crop)}
          >
            <img src={src} alt="" onLoad={onLoad} onError={() => setFailed(true)} />
          </ReactCrop>
        )}
        {!frame && !hasFailed && <Loader />}
      </div>
      {options.allowRatioSwitch && standardRatio && (
        <div className="cropbox-ratio">
          <Switch
            status={ratio !== 'free'}
            label={we.i18n.get('Cropbox.fixed-ratio')}
            onToggle={switchRatio}
          />
          <span aria-hidden>{we.i18n.get('Cropbox.fixed-ratio')}</span>
        </div>
      )}
    </>
  );
}
