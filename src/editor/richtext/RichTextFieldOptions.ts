/** How the editor form configures a rich-text field. */
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { EditorContentType } from '../EditorContentType';
import type { LocalizedFieldOptions } from '../fields/LocalizedField';

export interface RichTextFieldOptions extends LocalizedFieldOptions<string> {
  parentForm?: { onBlockStateChange(): void };
  /** Selects the toolbar, the plugins and the paste handling. */
  contentMode?: EditorContentType;
  /** Help behind a "?" in the headline. */
  tooltip?: string;
  placeholder?: string;
  /** In pixels, 400 by default; the editor grows with its content. */
  minHeight?: number;
  /** On by default. Phones never focus by themselves. */
  autoFocus?: boolean;
  extended?: boolean;
  /** Media are collected below the text instead of inside it. */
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
  /** Path of the page's public link, for links to its anchors. */
  contentPageLink?: string;
  /** Finds the people who can be mentioned. */
  accessor?: HypermediaLink | null;
  /** Called once the editor is ready. */
  onUpdate?: () => void;
  onFocus?: () => void;
  onValueChange?: (html: string) => void;
  /** The first character of every typing run also counts as a change. */
  enableTypingUndoListener?: boolean;
}
