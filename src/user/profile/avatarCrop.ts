/** Reads the square section of the original picture that an avatar shows. */
import type { CropArea } from '~/ui/media/crop/cropData';
import { getImageTransformationData } from '~/ui/util/ui/images';

/** Media-server URLs omit zeros, and a square section usually touches an edge, so a missing offset is 0. */
export function readAvatarCrop(url?: string): CropArea | undefined {
  const { c: mode, x = 0, y = 0, w, h } = getImageTransformationData(url ?? '');
  const size = { width: Number(w), height: Number(h) };
  if (mode !== 'crop' || !size.width || !size.height) return undefined;
  return { pos: { x: Number(x), y: Number(y) }, size };
}
