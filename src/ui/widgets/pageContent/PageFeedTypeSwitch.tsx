/** On a phone, news pages let the user switch between the top news and the newest posts. */
import { useContext } from 'react';
import { styled } from 'styled-components';
import type { FeedType } from '~/foundation/server/session/user';
import { ThemeColors } from '../../theme/palette';
import { FeedTypeContext } from './FeedTypeContext';

const feedTypes: FeedType[] = ['dashboard', 'posts'];

export function PageFeedTypeSwitch() {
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

const Box = styled.div`
  display: flex;
  width: 100%;
  padding: 12px;

  button {
    width: 50%;
    height: 40px;
    border: 1px solid ${ThemeColors.textTertiary};
    border-radius: 20px 0 0 20px;
    color: ${ThemeColors.textTertiary};
    font-size: 14px;
    font-weight: 600;
  }

  button + button {
    border-left: none;
    border-radius: 0 20px 20px 0;
  }

  .active {
    background: ${ThemeColors.textTertiary};
    color: ${ThemeColors.backgroundBase};
  }
`;
