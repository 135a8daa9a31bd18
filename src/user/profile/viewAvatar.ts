/** Opens a user's picture in the photo viewer, cropped as the user has chosen. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { User } from '~/foundation/server/records';
import { readCropArea } from '~/ui/media/crop/cropData';
import type { Size } from '~/ui/media/MediaServerImage';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { getPreviewSize, preloadImgProm, resizeImage } from '~/ui/util/ui/images';
import { name } from '~/ui/util/ui/people';
import { isSafePicture } from '~/ui/written/pictures';

/**
 * Works out which picture to show and at what size, then hands a single gallery item to the native
 * bridge. A stored crop area supplies both address and size; otherwise the original picture is
 * used, and it is loaded first if its size is unknown. The limit below bounds the displayed width
 * and height.
 */
const MAX_SIZE = 1000;

function getSource({ avatar }: User): ({ url?: string } & Partial<Size>) | undefined {
  const thumbURL = avatar?.thumb?.url;
  const crop = readCropArea(thumbURL);
  if (!crop || !thumbURL) return avatar?.original;
  const { pos, size } = crop;
  // The size of the crop is returned as well, so viewAvatar need not load the picture to measure
  // it.
  return {
    url: resizeImage(thumbURL, { cleanTransformations: true, cMode: 'crop', ...size, ...pos }),
    ...size,
  };
}

function getCaption(user: User): string {
  const details = [user.location, user.department, user.position].map(toPlainText).filter(Boolean);
  const caption = createTextEl('div', '', '', { style: 'text-align: center' });
  // The details are appended as text nodes, so outerHTML escapes any markup characters in them.
  caption.append(createTextEl('b', '', name(user)), ...details.map(text => ` - ${text}`));
  return caption.outerHTML;
}

export async function viewAvatar(user: User) {
  const { url, width, height } = getSource(user) ?? {};
  if (!url || !isSafePicture(url)) return;
  const open = (src: string, w: number, h: number) =>
    NativeBridge.openGallery([{ src, w, h, title: getCaption(user) }]);

  // A size of zero counts as unknown too.
  if (!width || !height) {
    const image = await preloadImgProm(url).catch(() => null);
    if (!image) return defaultOnError({ type: 'req-abort-bad-connection' });
    const size = getPreviewSize(image, MAX_SIZE, MAX_SIZE);
    await open(url, size.width, size.height);
    return;
  }
  const size = getPreviewSize(null, MAX_SIZE, MAX_SIZE, width, height);
  const scale = window.devicePixelRatio > 1 ? 2 : 1;
  const src = resizeImage(url, { cMode: 'limit', width: MAX_SIZE, height: MAX_SIZE, adjustToRetina: true });
  // Never claims more pixels than the picture has: if the preview size is 1000 x 500 for a picture
  // of 1500 x 750, a dense screen doubles it to 2000 x 1000, which is cut back to 1500 x 750.
  await open(src, Math.min(size.width * scale, width), Math.min(size.height * scale, height));
}
