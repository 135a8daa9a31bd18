/** What a dialog can be asked to show, and how it behaves. */
export type DialogType = 'alert' | 'confirm' | 'select';

/** Text counts as markup. An element is put in itself, so callers keep their references into it. */
export type DialogContent = string | Node | PromiseLike<string | Node>;

export interface DialogItem {
  id: string;
  text?: string;
  /** What a screen reader says in place of the text. */
  label?: string;
  link?: string;
  /** Runs before the dialog's callback. */
  onclick?: (event: Event) => unknown;
  /** Stands in place of the text. */
  el?: Element;
  classes?: string[];
}

export interface DialogOptions {
  type?: DialogType;
  headline?: string;
  content?: DialogContent;
  cssClass?: string;
  okButtonText?: string;
  /** "negative" for what destroys something, "positive", "neutral", "light". */
  okButtonClass?: string;
  /** The OK button is a link; the callback gets the click and opens it. */
  okButtonLink?: string;
  /** false: the content brings its own controls. */
  okButton?: boolean;
  cancelButtonText?: string;
  items?: DialogItem[];
  /** false: stays open after a callback until `hide`, for instance while a request runs. */
  autoHide?: boolean;
  /** In the native shell the system's own dialog may be used, as long as there is only text to show. */
  nativeUI?: boolean;
  /** The user cannot dismiss it. */
  preventHide?: boolean;
  preventFocus?: boolean;
  noAnimations?: boolean;
  onHide?: () => void;
  ariaLabel?: string;
  /** Enter in a field does not confirm. */
  submitByButton?: boolean;
  /** Covers the whole screen and shows the branch's logo. */
  fullCoverWithLogo?: boolean;
}
