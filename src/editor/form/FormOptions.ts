/** Options of the editor form. */
import type { FormContents } from '../FormContents';
import type { RichTextFieldOptions } from '../richtext/RichTextField';

export interface FormOptions
  extends Pick<
    RichTextFieldOptions,
    'accessor' | 'installationConfig' | 'onAdditionalDataChanged' | 'contentPageLink'
  > {
  /** An `EditorContentType`; any other value creates a plain rich-text form. */
  contentType?: string;
  /** The form keeps a reference to this object and updates it. */
  contents?: FormContents;
  /** If `contents` are already edited: what they were loaded from. */
  storedContents?: FormContents;
  parent?: HTMLElement | null;
  /** Called when the form's height may have changed. */
  onUpdate?: () => void;
  onBlockStateChange?: (isBlocked: boolean) => void;
  disableMultiLang?: boolean;
  minRichTextHeight?: number;
  /** If undefined, desktops focus the first text input instead. */
  autoFocusRichText?: boolean;
  richTextPlaceholder?: string;
  onRichTextFocus?: () => void;
  /** For legal documents only. */
  documentType?: string;
}
