/** Interface of the translation switcher's two views, tabs and select box. */
export interface SwitcherView {
  readonly widget: HTMLElement;
  /** `locales` are the languages in use, sorted. */
  update(locales: string[], current: string): void;
}

/** Callbacks for user actions in a view. */
export interface SwitcherActions {
  switchTo(locale: string): void;
  add(): void;
  remove(locale: string): void;
}
