/** An image that can be moved and zoomed behind a crop frame. */
import { useState } from 'react';
import Cropper from 'react-easy-crop';
import { styled } from 'styled-components';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { ZoomInIcon, ZoomOutIcon } from '~/ui/icons/InlineIcons/viewers';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { Loader } from '~/ui/widgets/spinner/Loader';

/**
 * Shows an image behind a crop frame and reports the selected area. Position and zoom are state
 * shared by the cropper and the zoom bar, so gestures, slider and buttons all change the same
 * values. Loading disables the zoom bar until the image is there, and a failure replaces the whole
 * view with a retry message. The selected area is not stored here but passed on through `onCrop`.
 */
interface ImageCropperProps {
  fileUrl: string;
  /** The initial crop. */
  cropInfo?: ImageCrop;
  /**
   * Receives the area in pixels of the image, not in percent, on each change. Areas narrower or
   * lower than one pixel are not reported.
   */
  onCrop(crop: ImageCrop): void;
  aspect: number;
  showGrid?: boolean;
  /**
   * Also the step of the slider; the zoom buttons move by two such steps.
   */
  zoomSpeed?: number;
}

/**
 * Limits shared by the gestures, the slider and the buttons.
 */
const MIN_ZOOM = 1;
const MAX_ZOOM = 3;

export function ImageCropper({ fileUrl, cropInfo, onCrop, zoomSpeed = 0.5, ...props }: ImageCropperProps) {
  // Offset of the image from its centred position.
  const [position, setPosition] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(MIN_ZOOM);
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // Stays within the limits: with a speed of 0.5, zooming in by button goes from 1 to 2 to 3 and
  // then remains at 3. Steps of 0.2 can leave rounding errors in the sum, so the value announced
  // to screen readers is rounded to two decimals.
  const zoomBy = (steps: number) => setZoom(Math.min(Math.max(zoom + steps * zoomSpeed, MIN_ZOOM), MAX_ZOOM));
  // The initial crop is applied when the image has loaded, which would reset any earlier zoom.
  const isLoading = status === 'loading';

  // Retrying mounts a new `Cropper`, which requests the image again and applies the initial crop
  // once it has loaded. The hooks have to stay above this early return, since React needs them in
  // the same order on each render.
  if (status === 'failed') return <LoadFailure onRetry={() => setStatus('loading')} />;
  return (
    <Wrapper>
      <Area>
        <Cropper
          {...props}
          image={fileUrl}
          crop={position}
          zoom={zoom}
          minZoom={MIN_ZOOM}
          maxZoom={MAX_ZOOM}
          zoomSpeed={zoomSpeed}
          keyboardStep={10}
          initialCroppedAreaPixels={cropInfo}
          mediaProps={{ onError: () => setStatus('failed') }}
          cropperProps={{ role: 'group', 'aria-label': we.i18n.get('CropView.frame') }}
          onCropChange={setPosition}
          onZoomChange={setZoom}
          onCropAreaChange={(_, area) => area.width >= 1 && area.height >= 1 && onCrop(area)}
          onMediaLoaded={() => setStatus('loaded')}
        />
        {isLoading && <Loader />}
      </Area>
      <ZoomBar>
        <ZoomButton
          type="button"
          disabled={isLoading}
          aria-label={we.i18n.get('icons.zoom-out')}
          onClick={() => zoomBy(-2)}
        >
          <ZoomOutIcon width={30} height={30} fill="currentColor" aria-hidden />
        </ZoomButton>
        <input
          type="range"
          disabled={isLoading}
          min={MIN_ZOOM}
          max={MAX_ZOOM}
          step={zoomSpeed}
          value={zoom}
          aria-label={we.i18n.get('CropView.zoom')}
          aria-valuemin={MIN_ZOOM}
          aria-valuemax={MAX_ZOOM}
          aria-valuenow={Number(zoom.toFixed(2))}
          onChange={({ target }) => setZoom(target.valueAsNumber)}
        />
        <ZoomButton
          type="button"
          disabled={isLoading}
          aria-label={we.i18n.get('icons.zoom-in')}
          onClick={() => zoomBy(2)}
        >
          <ZoomInIcon width={30} height={30} fill="currentColor" aria-hidden />
        </ZoomButton>
      </ZoomBar>
    </Wrapper>
  );
}

/**
 * Needs a parent with a definite height, because the image area has no height of its own and takes
 * what the 60px zoom bar leaves.
 */
const Wrapper = styled.div`
  display: grid;
  grid-template-rows: minmax(0, 1fr) 60px;
  height: 100%;
`;

/**
 * Has to be positioned, because the cropper fills its nearest positioned ancestor. The focus
 * outline is drawn inwards, since the hidden overflow would cut it off at the edges.
 */
const Area = styled.div`
  position: relative;
  overflow: hidden;
  border-radius: var(--radius-field);
  background: var(--text);

  :focus-visible {
    outline: 2px solid var(--card);
    outline-offset: -3px;
  }
`;

const ZoomBar = styled.div`
  display: flex;
  align-items: center;
  justify-content: flex-end;
  gap: 4px;

  input {
    width: 160px;
    height: 40px;
    accent-color: var(--branch-mark);
  }
`;

const ZoomButton = styled.button`
  display: grid;
  place-items: center;
  width: 40px;
  height: 40px;
  border-radius: 50%;
  color: var(--text-secondary);

  &:hover {
    background: var(--hover);
  }
`;
