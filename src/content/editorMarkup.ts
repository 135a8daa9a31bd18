/** Classes and attributes that identify content blocks and widgets inside the rich-text editor. */
import { markup } from '~/foundation/app/markup';
export const editorMarkup = {
  /** The opening tag of a block that is still loading. While the content contains one, no undo step is recorded. */
  loadingPattern: /<[^<>]*\sdata-mce-contentblock-loading\s*=\s*"true"[^<>]*>/,
  /** Class of a block that has rendered. */
  connected: 'connected',
  /** Class of elements that cannot be edited. */
  nonEditable: 'mceNonEditable',
  /** Class of blocks and widgets that contain editable regions. */
  nestedEditables: 'has-nested-editables',
  nestedEditablesSelector: '.has-nested-editables',
  /** Class of blocks that can be aligned. */
  align: 'allow-align',
  /** Attribute of elements that exist only in the editor and are never saved. */
  bogusAttribute: 'data-mce-bogus',
  /** Keeps an empty element editable. */
  bogusLineBreak: markup`<br data-mce-bogus="1" />`,
} as const;
