/**
 * What every content widget is to the app. A widget is a class that turns one element of stored markup into a live
 * component; the widget manager finds the element, reads its settings and calls these members in a fixed order.
 */
export interface VisibilityRules {
  onlyif?: string;
  unless?: string;
}

export interface VisibilityConditions {
  /** One token each, such as "ios" or "compact". */
  environment: VisibilityRules;
  /** Group ids, separated by commas. */
  groups: VisibilityRules;
}

/**
 * The settings of one markup element, all of them texts as stored. The class gets the record itself and may convert
 * its values in place; the manager reads `titleLink` and "hide-if-empty" again afterwards.
 */
export interface WidgetConfig {
  [setting: string]: unknown;
  innerHTML?: string;
  outerHTML?: string;
  isEditor?: boolean;
  /** False in posts, legal texts and the like. */
  isContentPage?: boolean;
  hasTitle?: boolean;
  onCard?: boolean;
  visibility?: VisibilityConditions;
  /** The element's own attributes, with which its markup is written again. */
  attributes?: Record<string, string>;
  /** Set by the class when its title shall be a link. */
  titleLink?: string;
  /** Present when the widget may hide while it has nothing to show. */
  onHide?: (widget: Element) => void;
  onShow?: (widget: Element) => void;
}

export interface WidgetOptions {
  config: WidgetConfig;
  onCard?: boolean;
  /** Markup: sanitised text. */
  title: string;
  titleLink?: string;
  version?: string;
  visibility: VisibilityConditions;
}

/** The content that the widget stands in; its first child is what scrolls. */
export interface WidgetSurroundings {
  content: HTMLElement;
  scroller: Element | null;
}

/** What the editor keeps of a widget between two edits. Each class adds fields of its own. */
export interface WidgetValues {
  [field: string]: unknown;
  /** As text. */
  widgetTitle?: string;
  onCard?: boolean;
  deviceVisibility?: string;
  /** Group ids joined by commas. */
  groupVisibility?: string;
  attributes?: Record<string, string>;
}

/** The fields of a settings dialog: the values record with its visibility as switches and group options. */
export type WidgetDialogValues = Record<string, unknown>;

export interface WidgetDialogOptions {
  widgetWrapperHTML?: string;
  isEdit?: boolean;
  /** The kind of quick links that was chosen in the menu. */
  type?: 'list' | 'tiles';
}

export interface ContentWidget {
  /** The root element; the same one at each call. */
  getWidget(): HTMLElement | PromiseLike<HTMLElement>;
  readonly wrapperClassName?: string;
  getWrapperAttributes?(options: WidgetOptions): Record<string, string | undefined> | null | undefined;
  readonly ignoreTitle?: boolean;
  readonly ignoreOnCard?: boolean;
  /** It can end up without content and then hides, if its settings say so. */
  readonly mayBeEmpty?: boolean;
  registerHandler?(surroundings: WidgetSurroundings): void;
  /** Runs when all widgets of the content stand in the page. */
  afterRender?(root: HTMLElement): void;
  /** Loads the widget's data again. */
  refresh?(): unknown;
  dispose?(): void;

  /** The stored markup for these values; what was edited in place is read from the wrapper. */
  getCode?(values: WidgetValues, wrapperHTML?: string): string;
  renderDialog?(
    onSave: (markup: string) => void,
    onClose?: () => void,
    values?: WidgetValues,
    options?: WidgetDialogOptions,
  ): unknown;
}

export type ContentWidgetClass = new (config?: WidgetConfig) => ContentWidget;
