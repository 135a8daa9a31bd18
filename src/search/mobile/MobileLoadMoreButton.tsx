/** The full-width "load more" button at the end of a result list on a phone. */
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { Button } from '~/ui/widgets/controls/Button';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { ErrorText } from '../results/LoadMoreButton';
import { type LoadMore, useLoadMore } from '../results/useLoadMore';

export function MobileLoadMoreButton({ loadMoreData }: { loadMoreData: LoadMore }) {
  // The hook holds the state of this one button, so a failure here does not replace the results
  // already shown.
  const { onLoadMore, status, error } = useLoadMore(loadMoreData);
  // Used twice: as the visible text and, while the loader replaces that text, as the name for
  // screen readers.
  const label = we.i18n.get('searchResult.tabs.loadMore');
  const text = (
    <>
      {label} <Icon name="down" />
    </>
  );
  // After a failure the error appears above the button, which stays in place for another try.
  return (
    <>
      {status === 'rejected' && <ErrorText>{error}</ErrorText>}
      <StyledButton
        flavor="neutral"
        flavorLight
        aria-label={status === 'pending' ? label : undefined}
        text={status === 'pending' ? <Loader /> : text}
        onClick={onLoadMore}
      />
    </>
  );
}

/**
 * Only layout is changed here; the colours come from the flavor props.
 */
const StyledButton = styled(Button)`
  position: relative;
  width: 100%;
  margin: 8px 0 16px;
  border: none;

  .we-icon {
    margin-left: 4px;
    vertical-align: -2px;
  }
`;
