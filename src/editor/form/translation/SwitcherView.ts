/** The contract between the translation switcher and its two looks, the tab bar and the select box. */
export interface SwitcherView {
  readonly widget: HTMLElement;
  /** `locales` are the ones in use, sorted. */
  update(locales: string[], current: string): void;
}

/** What the user asks for through a view. */
export interface SwitcherActions {
  switchTo(locale: string): void;
  add(): void;
  remove(locale: string): void;
}
