/** Below a list with further pages: the button for the next one, or the spinner that takes its room. */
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

  /* Out of sight, it would still turn and keep frames coming. */
  > .loader {
    content-visibility: auto;
  }
`;
