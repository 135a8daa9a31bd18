/** Opens and tracks a search result when one of its links is clicked, or Enter is pressed on its row. */
import { type KeyboardEvent, type MouseEvent, useRef } from 'react';
import { App } from '~/foundation/app/App';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { SearchEntry } from '~/foundation/server/records';
import { returnToPlace } from '~/navigation/returnToPlace';
import { type SearchEventType, useSearchTracking } from '../useSearchTracking';
import type { SearchEntrySpecification } from './getSearchEntrySpecification';

export interface ResultProps {
  result: SearchEntry;
  searchEntrySpecification: SearchEntrySpecification;
  searchTerm: string;
  source: string;
  /** The position in the section, and in the whole view. */
  categoryIndex: number;
  totalIndex: number;
  sortType: string;
  closeFlyout?: () => void;
  className?: string;
}

export function useResultActivation(props: ResultProps) {
  const { result, searchEntrySpecification, searchTerm, source, sortType } = props;
  const { trackActivity } = useSearchTracking();
  const linkRef = useRef<HTMLAnchorElement>(null);
  const eventType = useRef<SearchEventType>('mouse');
  const isLink = result.type !== 'user' || !App.getWhitelabelOption('disableProfile');

  const open = (event: MouseEvent) => {
    // Results in the flyout do not belong to a page to return to.
    if (!props.closeFlyout) returnToPlace.remember(result.id);
    searchEntrySpecification.openResultHandler(searchTerm, result, event);
    trackActivity(ActivityTracker.EVENTS.OPEN_SEARCH_RESULT, {
      source,
      searchTermLength: searchTerm.length,
      eventType: eventType.current,
      sortType,
      searchResultType: result.type,
      searchResultPositionInCategory: props.categoryIndex,
      searchResultPositionInTotal: props.totalIndex,
      searchResultId: result.id,
    });
    props.closeFlyout?.();
  };

  /** Enter clicks the link, so that external links open as well. Breadcrumbs handle their own keys. */
  const onKeyDown = (event: KeyboardEvent) => {
    const isOwn = event.target === event.currentTarget || event.target === linkRef.current;
    if (event.key !== 'Enter' || !isOwn) return;
    event.preventDefault();
    eventType.current = 'keyboard';
    linkRef.current?.click();
    eventType.current = 'mouse';
  };

  return { isLink, linkRef, onClick: isLink ? open : undefined, onKeyDown };
}
