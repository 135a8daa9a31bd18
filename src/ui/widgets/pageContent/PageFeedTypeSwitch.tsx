/** On phones, lets users of news pages switch between the top news and the newest posts. */
import { useContext } from 'react';
import { styled } from 'styled-components';
import type { FeedType } from '~/foundation/server/session/user';
import { FeedTypeContext } from './FeedTypeContext';

/**
 * Sets the order of the buttons. Each value also completes a translation key, so a new entry needs
 * its own text: `posts` is labelled by `feed.type.posts`.
 */
const feedTypes: FeedType[] = ['dashboard', 'posts'];

export function PageFeedTypeSwitch() {
  // The choice is kept in the context alone: a click only calls `setFeedType`, and the highlight
  // moves once the context delivers the new value.
  const { feedType, setFeedType } = useContext(FeedTypeContext);
  if (!feedType) return null;
  return (
    <Box role="radiogroup">
      {feedTypes.map(type => (
        // biome-ignore lint/a11y/useSemanticElements: the older style sheets know these as buttons
        <button
          key={type}
          type="button"
          role="radio"
          aria-checked={type === feedType}
          className={type === feedType ? 'active' : undefined}
          onClick={() => setFeedType(type)}
        >
          {we.i18n.get(`feed.type.${type}`)}
        </button>
      ))}
    </Box>
  );
}

/**
 * `padding-box` ends the active button's background at the inner edge of its transparent 3px
 * border, so the track shows around it as a ring.
 */
const Box = styled.div`
  display: flex;
  width: calc(100% - 24px);
  max-width: var(--reading-width);
  height: 44px;
  margin: 15px auto 8px;
  border-radius: 22px;
  background: var(--hairline);

  button {
    flex: 1 1 0;
    border: 3px solid transparent;
    border-radius: inherit;
    color: var(--text-secondary);
    font: 600 14px / 20px var(--font);
  }

  .active {
    background: var(--card) padding-box;
    color: var(--branch-dark);
  }

  /* Contrast themes show the transparent border. */
  @media (forced-colors: active) {
    button:not(.active) {
      border-color: Canvas;
    }
  }
`;
