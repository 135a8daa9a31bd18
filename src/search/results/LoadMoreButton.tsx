/** The round button at the end of a section that loads its next page. */
import { useEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { type LoadMore, useLoadMore } from './useLoadMore';

export function LoadMoreButton({ loadMoreData }: { loadMoreData: LoadMore }) {
  const { onLoadMore, status, error } = useLoadMore(loadMoreData);
  const wrapper = useRef<HTMLDivElement>(null);

  // The button loses the focus when the spinner replaces it. Afterwards the first new row gets it, or the button
  // again.
  useEffect(() => {
    if (status !== 'pending') return;
    // Remembered while the old rows are still the last ones. This relies on the rows being
    // siblings directly before the wrapper.
    const lastRow = wrapper.current?.previousElementSibling;
    // The cleanup runs once the status has changed and the DOM is updated. If row 10 was the last
    // one, its next sibling is now row 11. If no rows were added, it is this wrapper, in which the
    // button is found. It also runs on unmount, so the focus still moves when the last page
    // removes the button.
    return () => {
      const next = lastRow?.nextElementSibling;
      const target = next?.matches('.search-result-item') ? next : next?.querySelector('button');
      // The focus is on the body only if nothing else has taken it, so a user who has moved on is
      // not pulled back.
      if (document.activeElement === document.body && target instanceof HTMLElement)
        target.focus({ preventScroll: true });
    };
  }, [status]);

  return (
    <>
      <WrapperStyled ref={wrapper}>
        {status === 'pending' ? (
          <Loader />
        ) : (
          <StyledIconButton
            name="down"
            tabIndex={0}
            label={we.i18n.get('search.more-results')}
            onClick={onLoadMore}
          />
        )}
      </WrapperStyled>
      {status === 'rejected' && <ErrorText>{error}</ErrorText>}
    </>
  );
}

export const ErrorText = styled.p.attrs({ role: 'alert' })`
  padding: 8px 0;
  color: var(--red);
  font: var(--font-meta);
  text-align: center;
`;

/**
 * The negative margin pulls the button up over the end of the last row.
 */
const WrapperStyled = styled.div`
  position: relative;
  width: 40px;
  height: 40px;
  margin: -16px auto 0;
`;

const StyledIconButton = styled(IconButton)`
  &&,
  .mouse &&:hover {
    border: 1px solid var(--hairline);
    background: var(--card);
    box-shadow: 0 3px 20px #00000029;
    color: var(--text);
    font-size: 14px;
  }
`;
