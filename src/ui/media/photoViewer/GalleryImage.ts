/** A picture for the photo viewer. Callers may add their own fields. */
export interface GalleryImage {
  /** The URL shown full screen. */
  src: string;
  w: number;
  h: number;
  /** The URL of a smaller version that has already loaded; shown until the large one has. */
  msrc?: string;
  /** The caption as markup. Pass a stored one through `escapeText(toPlainText(caption))`. */
  title?: string | null;
}

/** Options for the viewer; others are passed to the viewer package unchanged. */
export interface PhotoViewerOptions {
  index?: number;
  loop?: boolean;
  closeOnVerticalDrag?: boolean;
  showHideAnimationType?: 'zoom' | 'fade' | 'none';
  shareEl?: boolean;
  fullscreenEl?: boolean;
  [option: string]: unknown;
}
