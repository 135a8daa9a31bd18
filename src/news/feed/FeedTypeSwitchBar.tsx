/** In the header of a news page on a desktop: the top news of each channel, or the newest posts of all. */
import { styled } from 'styled-components';
import type { FeedType } from '~/foundation/server/session/user';
import { classNames } from '~/ui/util/classNames';

const feedTypes: FeedType[] = ['dashboard', 'posts'];

export interface FeedTypeSwitchBarProps {
  currentType: FeedType;
  onSwitch: (feedType: FeedType) => void;
}

export const FeedTypeSwitchBar = ({ currentType, onSwitch }: FeedTypeSwitchBarProps) => (
  <BarStyled className={`header-feed-type-switch feed-type-${currentType}`}>
    {feedTypes.map(type => (
      <FeedTypeSwitchButton
        key={type}
        type="button"
        role="switch"
        tabIndex={0}
        aria-checked={type === currentType}
        className={classNames(`header-feed-type-switch-${type}`, type === currentType && 'active')}
        onClick={() => onSwitch(type)}
      >
        {we.i18n.get(`feed.type.${type}`)}
      </FeedTypeSwitchButton>
    ))}
  </BarStyled>
);

const BarStyled = styled.div`
  display: inline-block;
  white-space: nowrap;
`;

const FeedTypeSwitchButton = styled.button`
  overflow: hidden;
  max-width: 130px;
  height: var(--top-bar-height);
  padding: 3px 12px 0;
  border-bottom: 3px solid transparent;
  font-weight: 500;
  text-overflow: ellipsis;
  opacity: 0.8;

  &.active {
    border-color: currentColor;
    opacity: 1;
  }
`;
