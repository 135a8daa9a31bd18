/** Names and selectors that the rich-text field shares with its plugins. */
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

/** An element that declares its own editability: "false" makes it a block, "true" an editable region in a block. */
export const REGION_SELECTOR = '[contenteditable]:not(body)';
/** A button of the menu over a widget or block. */
export const MENU_BUTTON_SELECTOR = '[role="toolbar"] [tabindex]';
export const BOOKMARK_SELECTOR = 'span[data-mce-type="bookmark"]';

/** Stands in an empty paragraph; the editor leaves it out of its output. */
export const FILLER_LINE_BREAK = '<br data-mce-bogus="1">';
