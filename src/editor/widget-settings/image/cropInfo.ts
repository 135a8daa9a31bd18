/** The initial crop of an image, and the validation of crops. */
import { number, object } from 'yup';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import type { Size } from '~/ui/media/MediaServerImage';
import { preloadImgProm } from '~/ui/util/ui/images/load';

/** Returns the largest centred rectangle with this aspect ratio. */
export function getCropInfo(image: Size, aspectRatio: number): ImageCrop {
  const isWider = image.width / image.height > aspectRatio;
  const width = isWider ? image.height * aspectRatio : image.width;
  const height = isWider ? image.height : image.width / aspectRatio;
  return { x: (image.width - width) / 2, y: (image.height - height) / 2, width, height };
}

export async function loadImageSize(url: string): Promise<Size> {
  const { naturalWidth, naturalHeight } = await preloadImgProm(url);
  return { width: naturalWidth, height: naturalHeight };
}

export function createCropSchema() {
  const side = number().required();
  return object({ x: side, y: side, width: side, height: side }).label(we.i18n.get('Crop info'));
}
