/** Makes the media server generate the sizes of an uploaded image that readers will request. */
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { triggerImageCreation } from '~/ui/util/ui/images';
import {
  getArticleImagePreloadSizes,
  getGalleryPreloadSizes,
  getMediaBoxPreloadSizes,
} from '~/ui/util/ui/images/sizes';
import { EditorContentType } from '../../EditorContentType';

/**
 * A gallery image uses the gallery sizes whatever the content mode. With any mode other than the
 * two named here, the list is empty and prerenderImage() requests nothing.
 */
function getSizes(contentMode: string | undefined, forGallery: boolean) {
  if (forGallery) return getGalleryPreloadSizes();
  if (contentMode === EditorContentType.ArticlePost) return getArticleImagePreloadSizes('articles');
  return contentMode === EditorContentType.UpdatePost ? getMediaBoxPreloadSizes() : [];
}

export function prerenderImage(url: string, contentMode: string | undefined, forGallery = false) {
  for (const size of getSizes(contentMode, forGallery)) {
    // A plain number stands for a square, so 300 becomes 300 by 300.
    const [width, height] = typeof size === 'number' ? [size, size] : size;
    // In an update post, a width of 999 gives 'fill' and 1000 gives 'limit'. Other modes use
    // 'limit' at every width.
    const cMode = contentMode === EditorContentType.UpdatePost && width < 1000 ? 'fill' : 'limit';
    const bg = width === 1000 || width === 2000 ? undefined : 'ffffff';
    triggerImageCreation(MediaServerImage.resizeImage(url, { cMode, width, height, focusFaces: true, bg }));
  }
}
