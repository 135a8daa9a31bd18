export { GridGallery, type GridGalleryProps } from './GridGallery';
export type { GridGalleryItem } from './layout';
