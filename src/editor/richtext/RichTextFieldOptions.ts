/** Options of a rich-text field. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { EditorContentType } from '../EditorContentType';
import type { LocalizedFieldOptions } from '../fields/LocalizedField';

export interface RichTextFieldOptions extends LocalizedFieldOptions<string> {
  parentForm?: { onBlockStateChange(): void };
  /** Determines the toolbar, the plugins and how pasted content is handled. */
  contentMode?: EditorContentType;
  /** Help text behind a "?" in the headline. */
  tooltip?: string;
  placeholder?: string;
  /** In pixels, 400 by default. The editor grows with its content. */
  minHeight?: number;
  /** True by default. Phones never focus automatically. */
  autoFocus?: boolean;
  extended?: boolean;
  /** Collects media below the text instead of inside it. */
  mediaBox?: boolean;
  enableWidgetsToolbarButtons?: boolean;
  showAnimationButton?: boolean;
  showPersonalizedButton?: boolean;
  hidePageAsCardToggle?: boolean;
  /** Read-only, without a toolbar. */
  preview?: boolean;
  installationConfig?: { showPageBackground?: boolean } | null;
  showPageBackground?: boolean;
  onAdditionalDataChanged?: (data: { showPageBackground: boolean }) => void;
  /** Path of the page's public link, used for links to its anchors. */
  contentPageLink?: string;
  /** Link to the people who can be mentioned. */
  accessor?: HypermediaLink | null;
  /** Called once the editor is ready. */
  onUpdate?: () => void;
  onFocus?: () => void;
  onValueChange?: (html: string) => void;
  /** Also reports a change at the first character of each typing run. */
  enableTypingUndoListener?: boolean;
}
