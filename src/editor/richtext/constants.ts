/** Names and selectors shared by the rich-text field and its plugins. */
export const PluginName = {
  anchor: 'anchor',
  attachment: 'attachment',
  gallery: 'gallery',
  helperParagraphs: 'helperparagraphs',
  hyperlink: 'hyperlink',
  icons: 'trovaneicons',
  image: 'image',
  mentions: '@mentions',
  widgets: 'reactwidgets',
  video: 'video',
  stickyToolbar: 'stickytoolbar',
  codeView: 'code',
  storedMarkup: 'storedmarkup',
} as const;

export const WIDGETS_BUTTON = 'reactwidgets-widgets-button';
export const SECTIONS_BUTTON = 'reactwidgets-sections-button';
export const DEFAULT_GALLERY_TYPE = 'thumbnails';
export const VIDEO_BLOCK_CLASS = 'trovane.content.video.VideoBlock';

/** Elements that define their own editability: "false" makes a block, "true" an editable region inside a block. */
export const REGION_SELECTOR = '[contenteditable]:not(body)';
/** A button of the menu above a widget or block. */
export const MENU_BUTTON_SELECTOR = '[role="toolbar"] [tabindex]';
export const BOOKMARK_SELECTOR = 'span[data-mce-type="bookmark"]';

/** Content of an empty paragraph. The editor removes it from its output. */
export const FILLER_LINE_BREAK = '<br data-mce-bogus="1">';
