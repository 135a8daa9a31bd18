/**
 * The interface of content widgets. A widget class turns an element of stored markup into a live component. The widget
 * manager finds the element, reads its settings and calls these members in a fixed order.
 */
import type { Markup } from '~/foundation/app/markup';
export interface VisibilityRules {
  onlyif?: string;
  unless?: string;
}

export interface VisibilityConditions {
  /** Each is a single token, such as "ios" or "compact". */
  environment: VisibilityRules;
  /** Comma-separated group ids. */
  groups: VisibilityRules;
}

/**
 * The settings of a markup element as stored, all strings. The class may convert values in place; the manager reads
 * `titleLink` and "hide-if-empty" afterwards.
 */
export interface WidgetConfig {
  [setting: string]: unknown;
  innerHTML?: Markup;
  outerHTML?: Markup;
  isEditor?: boolean;
  /** False in posts, legal texts and similar content. */
  isContentPage?: boolean;
  hasTitle?: boolean;
  onCard?: boolean;
  visibility?: VisibilityConditions;
  /** The element's own attributes, needed to write its markup again. */
  attributes?: Record<string, string>;
  /** Set by the class to make its title a link. */
  titleLink?: string;
  /** Set if the widget may hide itself while it is empty. */
  onHide?: (widget: Element) => void;
  onShow?: (widget: Element) => void;
}

export interface WidgetOptions {
  config: WidgetConfig;
  onCard?: boolean;
  /** Sanitised markup. */
  title: string;
  titleLink?: string;
  version?: string;
  visibility: VisibilityConditions;
}

/** The content that contains the widget. Its first child scrolls. */
export interface WidgetSurroundings {
  content: HTMLElement;
  scroller: Element | null;
}

/** A widget's values while it is edited. Each class adds its own fields. */
export interface WidgetValues {
  [field: string]: unknown;
  /** Plain text. */
  widgetTitle?: string;
  onCard?: boolean;
  deviceVisibility?: string;
  /** Comma-separated group ids. */
  groupVisibility?: string;
  attributes?: Record<string, string>;
}

/** Fields of a settings dialog: the widget's values, with visibility as switches and group options. */
export type WidgetDialogValues = Record<string, unknown>;

export interface WidgetDialogOptions {
  widgetWrapperHTML?: string;
  isEdit?: boolean;
  /** The type of quick links chosen in the menu. */
  type?: 'list' | 'tiles';
  /** Called when everything has loaded. If it returns false, the dialog is no longer wanted. */
  canOpen?: () => boolean;
}

export interface ContentWidget {
  /** Returns the root element, the same one for each call. */
  getWidget(): HTMLElement | PromiseLike<HTMLElement>;
  readonly wrapperClassName?: string;
  getWrapperAttributes?(options: WidgetOptions): Record<string, string | undefined> | null | undefined;
  readonly ignoreTitle?: boolean;
  readonly ignoreOnCard?: boolean;
  /** Whether the widget can be empty, and then hides if its settings say so. */
  readonly mayBeEmpty?: boolean;
  registerHandler?(surroundings: WidgetSurroundings): void;
  /** Called when all widgets of the content are in the page. */
  afterRender?(root: HTMLElement): void;
  /** Reloads the widget's data. */
  refresh?(): unknown;
  dispose?(): void;

  /** Returns the stored markup for these values. Texts edited in place are read from the wrapper. */
  getCode?(values: WidgetValues, wrapperHTML?: string): string;
  renderDialog?(
    onSave: (markup: string) => void,
    onClose?: () => void,
    values?: WidgetValues,
    options?: WidgetDialogOptions,
  ): unknown;
}

export type ContentWidgetClass = new (config?: WidgetConfig) => ContentWidget;
