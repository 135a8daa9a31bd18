/** Click handlers for the types of search results. */
import type { MouseEvent } from 'react';
import { App } from '~/foundation/app/App';
import type { SearchEntry } from '~/foundation/server/records';
import { PostReferrer, postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { setQueryParam } from '~/foundation/state/links/queryParams';
import { parseInternalLink } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';
import { decodeTerm } from '../searchTerm';

/**
 * The term comes as the search holds it. A handler that puts it into a link decodes it first.
 */
export type OpenResultHandler = (term: string, entry: SearchEntry, event: MouseEvent) => void;

function goToResult(path: string, event: MouseEvent) {
  // The referrer is set before the navigation starts, so it is already in place when the target
  // page opens.
  postReferrerMgr.setPostReferrer(PostReferrer.SEARCH);
  event.preventDefault();
  NavigationMgr.goTo(path);
}

/** Leaves external links to the browser. */
export const openResultLink: OpenResultHandler = (_term, { link }, event) => {
  const path = parseInternalLink(null, link);
  if (path) goToResult(path, event);
};

/** Opens the page with the search term, which is then searched for in its text. */
export const openResultLinkWithSearch: OpenResultHandler = (term, { link }, event) => {
  const path = parseInternalLink(null, link);
  // The search parameter is added to the parsed path, not to the original link, so external links
  // never get it.
  if (path) goToResult(setQueryParam(path, 'search', decodeTerm(term)), event);
};

export function handleResultLinkClick(
  event: MouseEvent,
  { enforceNewWindow }: { enforceNewWindow: boolean },
) {
  // The click may land on an element inside the link, so closest() climbs to the anchor.
  const path = parseInternalLink((event.target as Element).closest('a'));
  if (path) {
    event.preventDefault();
    NavigationMgr.goTo(path);
    return;
  }
  // Outside the native app this is true for each link. In the native app it is true only if the
  // entry enforces a new window.
  const useDefault = enforceNewWindow || !App.isNative;
  openLink({ title: '', animation: 'slide-bottom', useDefault, iosNavbar: false }, event.nativeEvent);
}
