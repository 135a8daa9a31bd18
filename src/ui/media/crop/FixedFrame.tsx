/** A frame of fixed size and shape; the image is moved and zoomed behind it. */
import { useState } from 'react';
import Cropper, { type Area } from 'react-easy-crop';
import { LoadFailure } from '../../widgets/controls/LoadFailure';
import { Loader } from '../../widgets/spinner/Loader';
import type { Size } from '../MediaServerImage';

/**
 * Wraps the cropper of react-easy-crop, which is controlled: position and zoom live here and are
 * handed back to it after each change. Gestures and the slider below the image write the same
 * zoom, so they stay in step. The caller gets the image's size once it has loaded and the selected
 * area whenever that changes. If loading fails, a retry message takes the place of the whole tool.
 */
interface Props {
  src: string;
  isRound: boolean;
  viewport: Size;
  boundary: Size;
  /** In pixels of `src`, like the area passed to `onChange`. */
  initialArea?: Area;
  onLoad: (image: Size) => void;
  /**
   * Gets the cropper's area in pixels; the one in percent, which the cropper passes first, is
   * dropped.
   */
  onChange: (area: Area) => void;
}

/**
 * Limits the slider and the gestures alike. For a square frame and an image 1000 pixels wide and
 * high, zoom 1 selects all of it and zoom 5 a part of 200 by 200.
 */
const MAX_ZOOM = 5;

export function FixedFrame({ src, isRound, viewport, boundary, initialArea, onLoad, onChange }: Props) {
  const [position, setPosition] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(1);
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');

  // Going back to "loading" mounts a new cropper, which requests the image again.
  if (status === 'failed') return <LoadFailure onRetry={() => setStatus('loading')} />;
  return (
    <>
      <div className="crop-boundary" style={{ width: boundary.width, height: boundary.height }}>
        {/* The cropper is only as large as the frame, so that the image fills the frame at zoom 1. */}
        <div className="crop-viewport" style={viewport}>
          <Cropper
            image={src}
            crop={position}
            zoom={zoom}
            maxZoom={MAX_ZOOM}
            aspect={viewport.width / viewport.height}
            cropShape={isRound ? 'round' : 'rect'}
            objectFit="cover"
            showGrid={false}
            keyboardStep={10}
            initialCroppedAreaPixels={initialArea}
            style={{ containerStyle: { overflow: 'visible' } }}
            mediaProps={{ onError: () => setStatus('failed') }}
            cropperProps={{ role: 'group', 'aria-label': we.i18n.get('CropView.frame') }}
            onCropChange={setPosition}
            onZoomChange={setZoom}
            onCropAreaChange={(_, area) => onChange(area)}
            onMediaLoaded={({ naturalWidth, naturalHeight }) => {
              // Removes the spinner. The natural size is that of `src`, so it has the same unit as
              // the reported areas, even if `src` is a reduced copy.
              setStatus('loaded');
              onLoad({ width: naturalWidth, height: naturalHeight });
            }}
          />
        </div>
      </div>
      {status === 'loading' && <Loader />}
      <input
        className="crop-zoom"
        type="range"
        min={1}
        max={MAX_ZOOM}
        step={0.05}
        value={zoom}
        aria-label={we.i18n.get('CropView.zoom')}
        onChange={event => setZoom(event.target.valueAsNumber)}
      />
    </>
  );
}
