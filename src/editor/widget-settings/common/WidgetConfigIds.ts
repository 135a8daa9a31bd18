/** Class names of dialogs for custom styles of a branch, and the aspect ratio of the hero image. */
export const WidgetConfigIds = {
  fileList: 'ui-commons__file-list-widget-config',
  heroImage: 'ui-commons__hero-image-widget-config',
  /** Width divided by height. */
  heroImageAspectRatio: 3,
} as const;
