/** Class names of dialogs that a company's own styles may address, and the shape of the hero image. */
export const WidgetConfigIds = {
  fileList: 'ui-commons__file-list-widget-config',
  heroImage: 'ui-commons__hero-image-widget-config',
  /** Width to height. */
  heroImageAspectRatio: 3,
} as const;
