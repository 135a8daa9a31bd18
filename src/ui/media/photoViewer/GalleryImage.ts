/** One picture of the photo viewer. Callers may add fields of their own. */
export interface GalleryImage {
  /** The URL shown full screen. */
  src: string;
  w: number;
  h: number;
  /** The URL of a smaller one that is already there; it is shown until the large one has come. */
  msrc?: string;
  /** The caption, as markup. A stored one goes through `escapeText(toPlainText(caption))`. */
  title?: string | null;
}

/** What a caller may ask of the viewer; further options reach the viewer package unchanged. */
export interface PhotoViewerOptions {
  index?: number;
  loop?: boolean;
  closeOnVerticalDrag?: boolean;
  showHideAnimationType?: 'zoom' | 'fade' | 'none';
  shareEl?: boolean;
  fullscreenEl?: boolean;
  [option: string]: unknown;
}
