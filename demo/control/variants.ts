/** The variants of the app that the page /demo offers. Each value is the query that selects the variant. */
import { BRANCH_COLOR } from '../settings';
import type { DemoState } from '../state';
import { changeFlags, readAddress } from './settings';

/**
 * Each variant has to mention every flag of its subject, with a sign. isActive looks only at what
 * a query mentions, so if "Classic" under News named just one of the two flags, it could be marked
 * together with another option. The signs also leave the flags of other subjects as they are.
 */
export const VARIANTS: { [subject: string]: { [name: string]: string } } = {
  News: {
    Classic: 'flags=-quellish_news_feed,-quellish_client_pages_rework',
    'Virtualised feed': 'flags=+quellish_news_feed,-quellish_client_pages_rework',
    'Routed pages': 'flags=+quellish_news_feed,+quellish_client_pages_rework',
  },
  'Desktop menu': {
    'Side menu': 'flags=-intranet_mega_menu',
    'Mega menu': 'flags=+intranet_mega_menu',
  },
  'Phone menu': {
    'Bottom bar': 'flags=+preview_client_toolbar',
    'Side menu only': 'flags=-preview_client_toolbar',
  },
  Header: {
    Classic: 'flags=-accessibility_header',
    Reworked: 'flags=+accessibility_header',
  },
  Search: {
    'Tabs and filters': 'flags=+search_results_content_tabs_view,+mobile_search_tabs_view',
    'Plain results': 'flags=-search_results_content_tabs_view,-mobile_search_tabs_view',
  },
  People: {
    Filters: 'flags=+new_employee_dir,-preview_employee_directory_search_desktop',
    'Search field': 'flags=-new_employee_dir,+preview_employee_directory_search_desktop',
    'Plain list': 'flags=-new_employee_dir,-preview_employee_directory_search_desktop',
  },
  'Sign-in': {
    Onboarding: 'onboarding=signin,sso,accesscode,bonding&flags=-preview_signin_rework',
    'Login page': 'onboarding=off&flags=-preview_signin_rework',
    'Reworked login page': 'onboarding=off&flags=+preview_signin_rework',
  },
  'Company colour': {
    Green: `color=${BRANCH_COLOR.slice(1)}`,
    Light: 'color=ffe066',
    Dark: 'color=111827',
  },
};

/** Returns true if the query would not change anything. */
export function isActive({ settings, branch }: DemoState, query: string): boolean {
  // Only the query matters, the host just makes a complete URL. Flags that are not mentioned
  // default to the present ones, which then compare as equal.
  const { flags = settings.flags, onboarding, color } = readAddress(`http://demo/?${query}`);
  // Lists are compared as text: ["signin", "sso"] and "signin,sso" are equal, and false becomes
  // "false". With the flags a and b, "+b" changes nothing and is active, while "+c" would add a
  // flag and is not.
  return (
    String(changeFlags(settings.flags, flags)) === String(settings.flags) &&
    (onboarding === undefined || String(onboarding) === String(settings.onboarding)) &&
    (color === undefined || color === branch.colors?.backgroundColor)
  );
}
