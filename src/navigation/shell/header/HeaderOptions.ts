/** What a page asks of its header. */
import type { ReactElement, ReactNode } from 'react';
import type { RenderHeaderButton } from '~/ui/util/ui/admin/adminButton';

export interface HeaderTitleSpec {
  text?: string;
  /** A character of the icon font, shown before the text. */
  icon?: string;
  /** Stands in place of the text. */
  dom?: HTMLElement;
  action?: (event: Event) => unknown;
}

/** How a button shows in the component header, which leaves out entries without a `component`. */
export interface HeaderComponentSpec {
  component?: ReactElement | RenderHeaderButton;
  position?: 'left' | 'right';
}

export interface HeaderButtonSpec extends HeaderComponentSpec {
  /** Class names; the words "left" and "right" place the button, "back" marks the back button. */
  type?: string;
  /** A character of the icon font, or text. */
  text?: string;
  /** What a screen reader says. */
  label?: string;
  disabled?: boolean | null;
  action?: ((event: Event) => unknown) | null;
}

/** A button that the page has built itself. */
export type HeaderButtonElement = HTMLElement & HeaderComponentSpec;

export type HeaderButton = HeaderButtonSpec | HeaderButtonElement;

export interface HeaderOptions {
  /** Class names; "header-editor", "dropdown-title-header" and "search-header" change where Android shows the title. */
  type?: string;
  title?: HeaderTitleSpec | null;
  subtitle?: string | null;
  /** The first entry is the back button; null in its place means that there is none. */
  buttons?: (HeaderButton | null)[] | HeaderButtonElement | null;
  withLogo?: boolean;
  /** The markup header is appended to it. */
  parent?: HTMLElement | null;
  /** Whether the page is an overlay; the component header must know it. */
  asOverlay?: boolean;
  /** Keeps the markup header on a phone that otherwise shows the component header. */
  bypassComponent?: boolean;
  /** Replaces everything inside the component header. */
  children?: ReactNode;
  /** Set by the header itself: whether the current page is the home page. */
  isMainPage?: boolean;
}

/** The options of a header that has been made. */
export interface FilledHeaderOptions extends HeaderOptions {
  type: string;
  buttons: (HeaderButton | null)[];
}
