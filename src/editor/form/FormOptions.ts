/** What a host passes to the editor form. */
import type { FormContents } from '../FormContents';
import type { RichTextFieldOptions } from '../richtext/RichTextField';

export interface FormOptions
  extends Pick<
    RichTextFieldOptions,
    'accessor' | 'installationConfig' | 'onAdditionalDataChanged' | 'contentPageLink'
  > {
  /** An `EditorContentType`; any other value gives plain rich text. */
  contentType?: string;
  /** The form keeps this very object as its reference copy. */
  contents?: FormContents;
  parent?: HTMLElement | null;
  /** The form's height may have changed. */
  onUpdate?: () => void;
  onBlockStateChange?: (isBlocked: boolean) => void;
  disableMultiLang?: boolean;
  minRichTextHeight?: number;
  /** When absent, a desktop focuses the first text input instead. */
  autoFocusRichText?: boolean;
  richTextPlaceholder?: string;
  onRichTextFocus?: () => void;
  /** Legal documents only. */
  documentType?: string;
}
