/** The entries of one search result as rows. */
import { getSortType, type ShownResult } from '../searchResults';
import { RESULTS_PAGE_SOURCE } from '../useSearchTracking';
import { getSearchEntrySpecification } from './getSearchEntrySpecification';
import { SearchResultItem } from './SearchResultItem';

interface ResultRowsProps {
  data: ShownResult;
  searchTerm: string;
  source?: string;
  /** The row's position in the whole view, for tracking; by default its index. */
  getTotalIndex?: (index: number) => number;
  showLastModifiedDate?: boolean;
  closeFlyout?: () => void;
}

export const ResultRows = ({ data, source = RESULTS_PAGE_SOURCE, getTotalIndex, ...rest }: ResultRowsProps) =>
  data.entries.map((result, index) => (
    <SearchResultItem
      // biome-ignore lint/suspicious/noArrayIndexKey: a later page can repeat an entry, and rows are only appended
      key={`${index} ${result.id}`}
      {...rest}
      result={result}
      searchEntrySpecification={getSearchEntrySpecification(result.type)}
      source={source}
      categoryIndex={index}
      totalIndex={getTotalIndex?.(index) ?? index}
      sortType={getSortType(data)}
    />
  ));
