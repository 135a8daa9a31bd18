/** The bundle of the full-screen photo viewer, loaded when the first picture is opened. */
import type { GalleryImage, PhotoViewerOptions } from './GalleryImage';
import { PhotoSwipe } from './PhotoSwipe';

export type { GalleryImage, PhotoViewerOptions } from './GalleryImage';
export { PhotoSwipe };

export function openPhotoViewer(items: GalleryImage[], index = 0, options: PhotoViewerOptions = {}) {
  new PhotoSwipe(items, { ...options, index });
}
