/** The options of a dialog. */
import type { Markup } from '~/foundation/app/markup';

export type DialogType = 'alert' | 'confirm' | 'select';

/** Nodes are inserted themselves, so callers can keep references to their elements. */
export type DialogContent = Markup | Node | PromiseLike<Markup | Node>;

export interface DialogItem {
  id: string;
  text?: Markup;
  /** Read out by screen readers instead of the text. */
  label?: string;
  link?: string;
  /** Called before the dialog's callback. */
  onclick?: (event: Event) => unknown;
  /** Shown instead of the text. */
  el?: Element;
  classes?: string[];
}

export interface DialogOptions {
  type?: DialogType;
  headline?: Markup | '';
  content?: DialogContent;
  cssClass?: string;
  okButtonText?: Markup;
  /** "negative" for destructive actions, "positive", "neutral" or "light". */
  okButtonClass?: string;
  /** Makes the OK button a link. The callback receives the click and has to open the link. */
  okButtonLink?: string;
  /** If false, there is no OK button, as the content has its own controls. */
  okButton?: boolean;
  cancelButtonText?: Markup;
  items?: DialogItem[];
  /** If false, the dialog stays open after a callback until `hide` is called, for example while a request runs. */
  autoHide?: boolean;
  /** Allows the native shell to use the system's dialog, if there is only text to show. */
  nativeUI?: boolean;
  /** Keeps the user from dismissing the dialog. */
  preventHide?: boolean;
  /** Set by `keepOpenWhile`: the dialog cannot be cancelled. */
  isSending?: boolean;
  /** The question concerns the whole app, so another page does not cancel it. */
  keepOnNavigation?: boolean;
  preventFocus?: boolean;
  /**
   * The app opens the dialog by itself, perhaps while somebody is typing or clicking: it focuses its box, not a button,
   * and ignores the mouse and touches for half a second. Call `whenTypingPauses` before you open it.
   */
  isUnasked?: boolean;
  noAnimations?: boolean;
  onHide?: () => void;
  ariaLabel?: string;
  /** Keeps Enter in a field from confirming the dialog. */
  submitByButton?: boolean;
  /** Covers the whole screen, with the branch's logo. */
  fullCoverWithLogo?: boolean;
}
