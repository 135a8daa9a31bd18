/** One route lookup: the URL, its navigation data, and functions to show a page or redirect. */
import type { NavigationData, Page } from '../page';

export interface Visit {
  /** Without leading and trailing slashes. */
  path: string;
  segments: string[];
  data: NavigationData | undefined;
  /** Whether no page has been shown since the app started. */
  isFirst: boolean;
  /**
   * Shows the page. `parameters` are merged into the navigation data, and the address bar changes to the canonical URL.
   * Always returns true, so that a rule can return the result.
   */
  show(page: Page | undefined, parameters?: NavigationData, canonicalURL?: string): Promise<true>;
  /** Applies the rules to another path instead. */
  goOnWith(path: string): Promise<true>;
}

/** Returns true if a rule matched, false to try the next group. */
export type RuleGroup = (visit: Visit) => Promise<boolean>;

/** Joins path segments and skips missing ones. */
export const pathOf = (base: string, ...segments: (string | false | undefined)[]) =>
  [base, ...segments.filter(Boolean)].join('/');

/** The parsed path of a content URL: a menu item or, with "/i" after the id, an installation. */
export interface ContentPath {
  id: string;
  isInstallation: boolean;
  idParameter: { menuItemID: string } | { installationID: string };
  /** The path up to the id or "/i". */
  address: string;
  /** The segments after it. */
  rest: string[];
}

export function parseContentPath([, kind, id, mark, ...others]: string[]): ContentPath {
  const isInstallation = mark === 'i';
  return {
    id,
    isInstallation,
    idParameter: isInstallation ? { installationID: id } : { menuItemID: id },
    address: pathOf('/content', kind, id, isInstallation && 'i'),
    rest: isInstallation || mark === undefined ? others : [mark, ...others],
  };
}
