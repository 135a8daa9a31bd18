/** One look-up in the route table: the URL, what travels with it, and the way to hand over its page. */
import type { NavigationData, Page } from '../page';

export interface Visit {
  /** Without leading and trailing "/", as the router gives it. */
  path: string;
  segments: string[];
  data: NavigationData | undefined;
  /** No page has been handed over since the app started. */
  isFirst: boolean;
  /**
   * Passes the page to the router; its parameters join the navigation data. The address bar then shows the canonical
   * URL. Returns true, so that a rule can end with it.
   */
  show(page: Page | undefined, parameters?: NavigationData, canonicalURL?: string): Promise<true>;
  /** Looks up another path in place of this one. */
  goOnWith(path: string): Promise<true>;
}

/** Returns true when one of its URLs was meant, false to leave the visit to the next group. */
export type RuleGroup = (visit: Visit) => Promise<boolean>;

/** A URL below another one; what is missing is left out. */
export const pathOf = (base: string, ...segments: (string | false | undefined)[]) =>
  [base, ...segments.filter(Boolean)].join('/');

/** The part of a content URL that names a menu item or, marked by "/i", an installation. */
export interface ContentPath {
  id: string;
  isInstallation: boolean;
  idParameter: { menuItemID: string } | { installationID: string };
  /** Up to the id and its mark. */
  address: string;
  /** What follows them. */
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
