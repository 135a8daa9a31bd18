/** Options that a page passes to its header. */
import type { ReactElement, ReactNode } from 'react';
import type { RenderHeaderButton } from '~/ui/util/ui/admin/adminButton';

export interface HeaderTitleSpec {
  text?: string;
  /** A character of the icon font, shown before the text. */
  icon?: string;
  /** Replaces the text. */
  dom?: HTMLElement;
  action?: (event: Event) => unknown;
}

/** How a button is rendered in the component header, which skips buttons without a `component`. */
export interface HeaderComponentSpec {
  component?: ReactElement | RenderHeaderButton;
  position?: 'left' | 'right';
}

export interface HeaderButtonSpec extends HeaderComponentSpec {
  /** Class names. "left" and "right" also place the button, "back" marks the back button. */
  type?: string;
  /** A character of the icon font, or text. */
  text?: string;
  /** Label for screen readers. */
  label?: string;
  disabled?: boolean | null;
  action?: ((event: Event) => unknown) | null;
}

/** A button element created by the page. */
export type HeaderButtonElement = HTMLElement & HeaderComponentSpec;

export type HeaderButton = HeaderButtonSpec | HeaderButtonElement;

export interface HeaderOptions {
  /** Class names. "header-editor", "dropdown-title-header" and "search-header" change where Android shows the title. */
  type?: string;
  title?: HeaderTitleSpec | null;
  subtitle?: string | null;
  /** The first entry is the back button, or null for none. */
  buttons?: (HeaderButton | null)[] | HeaderButtonElement | null;
  withLogo?: boolean;
  /** The markup header is appended to this element. */
  parent?: HTMLElement | null;
  /** Whether the page is an overlay. Required for the component header. */
  asOverlay?: boolean;
  /** Uses the markup header even if the phone otherwise shows the component header. */
  bypassComponent?: boolean;
  /** Replaces the content of the component header. */
  children?: ReactNode;
  /** Set by the header itself: whether the current page is the home page. */
  isMainPage?: boolean;
}

/** The options after the header has filled in defaults. */
export interface FilledHeaderOptions extends HeaderOptions {
  type: string;
  buttons: (HeaderButton | null)[];
}
