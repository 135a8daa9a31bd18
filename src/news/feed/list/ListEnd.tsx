/** The end of a list with further pages: a "load more" button or, in the same space, a spinner. */
import { styled } from 'styled-components';
import { StyledLoadMoreButton } from '~/ui/widgets/inputs/StyledLoadMoreButton';
import { Loader } from '~/ui/widgets/spinner/Loader';

export const ListEnd = ({ isLoading, onLoad }: { isLoading: boolean; onLoad: () => unknown }) => (
  <Room>
    {isLoading ? (
      <Loader />
    ) : (
      <StyledLoadMoreButton label={we.i18n.get('feed.load-more')} testId="feed-load-more" onClick={onLoad} />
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
