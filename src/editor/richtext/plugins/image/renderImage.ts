/** Renders the markup of an uploaded image. */
import { domUtil } from '~/foundation/app/domUtil';

/**
 * Writes the same size three times, as the image's dimensions and as two pairs of data attributes,
 * so they start equal.
 */
export const renderImage = ({ src, width, height }: { src: string; width: number; height: number }) =>
  domUtil.createEl('img', null, null, {
    width,
    height,
    'data-original-width': width,
    'data-original-height': height,
    'data-src-width': width,
    'data-src-height': height,
    src,
  });
