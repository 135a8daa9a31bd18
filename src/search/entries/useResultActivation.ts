/** Opens and tracks a search result, by a click on one of its links or by Enter on its row. */
import { type KeyboardEvent, type MouseEvent, useRef } from 'react';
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
  /** The position within the section, and across all sections of the view. */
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

  const onClick = (event: MouseEvent) => {
    // The flyout belongs to no page.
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

  /** Enter becomes one click on the link, so that outside links open too. Breadcrumbs handle their own keys. */
  const onKeyDown = (event: KeyboardEvent) => {
    const isOwn = event.target === event.currentTarget || event.target === linkRef.current;
    if (event.key !== 'Enter' || !isOwn) return;
    event.preventDefault();
    eventType.current = 'keyboard';
    linkRef.current?.click();
    eventType.current = 'mouse';
  };

  return { linkRef, onClick, onKeyDown };
}
