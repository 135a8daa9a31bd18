/** The end of a list with further pages: a button that loads or retries the next one or, in the same space, a spinner. */
import type { Ref } from 'react';
import { styled } from 'styled-components';
import { StyledLoadMoreButton } from '~/ui/widgets/inputs/StyledLoadMoreButton';
import { Loader } from '~/ui/widgets/spinner/Loader';

interface ListEndProps {
  ref?: Ref<HTMLDivElement>;
  isLoading: boolean;
  hasFailed: boolean;
  onLoad: () => unknown;
}

export const ListEnd = ({ ref, isLoading, hasFailed, onLoad }: ListEndProps) => (
  <Room ref={ref}>
    {isLoading ? (
      <Loader />
    ) : (
      <StyledLoadMoreButton
        label={we.i18n.get(hasFailed ? 'error.page.button' : 'feed.load-more')}
        testId="feed-load-more"
        onClick={onLoad}
      />
    )}
  </Room>
);

const Room = styled.div`
  position: relative;
  height: 40px;
  margin-top: 16px;
  overflow-anchor: none;

  /* Stops the spinner's animation while it is outside the viewport. */
  > .loader {
    content-visibility: auto;
  }
`;
