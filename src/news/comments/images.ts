/** Pictures in comments: thumbnails that open full screen. */
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText } from '~/foundation/app/markup';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { ImageVariant, ImageVariants } from '~/foundation/server/records';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';
import { createFileLink, isSafePicture } from '~/ui/written/pictures';
import type { CommentsRenderer } from './CommentsRenderer';

/**
 * Limits only the title in the gallery. The thumbnail keeps the whole text in its data attribute.
 */
const LONGEST_CAPTION = 300;

type Variant = keyof Pick<ImageVariants, 'compact' | 'original_scaled' | 'original'>;

/** Returns the first existing variant, if it has a URL. */
const pick = (image: ImageVariants, ...names: Variant[]): ImageVariant | undefined => {
  const variant = names.map(name => image[name]).find(Boolean);
  return variant?.url ? variant : undefined;
};

/** Creates the thumbnail of a comment's picture, or the link to its file, also for the preview in the form. */
export function createCommentImage(
  image: ImageVariants | null | undefined,
  text: string,
): HTMLElement | null {
  if (!image) return null;
  // The thumbnail prefers the smallest variant, the full-screen view the scaled original. With
  // only compact and original available, compact is shown and original is opened.
  const preview = pick(image, 'compact', 'original_scaled', 'original');
  const full = pick(image, 'original_scaled', 'original', 'compact');
  if (!preview || !full) return null;
  // Both addresses are checked, because the image loads one and the gallery the other. One refusal
  // is enough to show a link to that file instead.
  const refused = [preview, full].find(({ url }) => !isSafePicture(url));
  if (refused) return createFileLink(refused.url) ?? null;
  const frame = domUtil.createEl('div', 'comment-image');
  // This is the size of the thumbnail. The data attributes below have that of the full picture,
  // which _onOpenImage() reads.
  const { width, height } = preview;
  domUtil.createEl(
    'img',
    null,
    null,
    {
      src: preview.url,
      alt: we.i18n.get('media.image'),
      // Reserves the space while the picture is loading.
      ...(width && height && { width, height }),
      'data-orig-image-url': full.url,
      'data-orig-image-w': full.width ?? '',
      'data-orig-image-h': full.height ?? '',
      'data-text': toPlainText(text),
      tabindex: 0,
      role: 'button',
    },
    frame,
  );
  return frame;
}

/**
 * Turns '640' into 640, and a missing, empty or unreadable value into 0, which getSize() takes as
 * unknown.
 */
const readNumber = (text?: string) => Number.parseInt(text ?? '', 10) || 0;

/**
 * Returns a known size directly and a promise only if the picture has to be loaded first. The
 * caller awaits both.
 */
function getSize(address: string, width: number, height: number) {
  if (width && height) return { width, height };
  return new Promise<{ width: number; height: number }>(resolve => {
    uiUtil.preloadImg(address, ({ naturalWidth, naturalHeight }) => {
      const size = MediaServerImage.getMaxScreenContentDimensions();
      const known = MediaServerImage.getPreviewSize(naturalWidth, naturalHeight, size.width, size.height);
      // A side that is known is kept: with a width of 800 and a height of 0, only the height comes
      // from the calculated preview size.
      resolve({ width: width || known.width, height: height || known.height });
    });
  });
}

/**
 * Everything the gallery needs is read from the data attributes of the thumbnail, so the comment
 * itself is not looked up.
 */
export async function _onOpenImage(this: CommentsRenderer, event: Event) {
  if (uiUtil.eventWasPressEnter(event)) return;
  const picture = (event.target as Element).closest<HTMLElement>('img[data-orig-image-url]');
  // Pictures in replies are handled by their own thread.
  if (!picture || picture.closest('.comments-section') !== this.widget) return;
  const { origImageUrl: src = '', origImageW, origImageH, text = '' } = picture.dataset;
  const { width: w, height: h } = await getSize(src, readNumber(origImageW), readNumber(origImageH));
  // The post may have been closed meanwhile.
  if (!w || !h || !picture.isConnected) return;
  // The text is shortened before it is escaped, since a cut afterwards could split an entity such
  // as '&amp;'. An empty title becomes null.
  await NativeBridge.openGallery([
    { src, w, h, title: escapeText(limitText(text, LONGEST_CAPTION)) || null },
  ]);
}
