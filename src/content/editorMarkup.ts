/** The markers by which content blocks and widgets identify themselves inside the rich-text editor. */
export const editorMarkup = {
  /** The opening tag of a block that is still loading. No undo step is recorded while the content has one. */
  loadingPattern: /<[^<>]*\sdata-mce-contentblock-loading\s*=\s*"true"[^<>]*>/,
  /** Class of a block that has rendered. */
  connected: 'connected',
  /** Class of what cannot be typed into. */
  nonEditable: 'mceNonEditable',
  /** Class of a block or widget that holds editable regions. */
  nestedEditables: 'has-nested-editables',
  nestedEditablesSelector: '.has-nested-editables',
  /** Class of a block that may be aligned. */
  align: 'allow-align',
  /** Attribute of elements that exist only in the editor and are never stored. */
  bogusAttribute: 'data-mce-bogus',
  /** Keeps an empty element open for the caret. */
  bogusLineBreak: '<br data-mce-bogus="1" />',
} as const;
