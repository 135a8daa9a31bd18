/** The feed-type switch in the header of a news page on desktops: top news by channel, or the newest posts. */
import type { FeedType } from '~/foundation/server/session/user';
import './feedTypeSwitch.css';
import { classNames } from '~/ui/util/classNames';

const feedTypes: FeedType[] = ['dashboard', 'posts'];

interface FeedTypeSwitchBarProps {
  currentType: FeedType;
  onSwitch: (feedType: FeedType) => void;
}

export const FeedTypeSwitchBar = ({ currentType, onSwitch }: FeedTypeSwitchBarProps) => (
  <div className={`header-feed-type-switch feed-type-${currentType}`}>
    {feedTypes.map(type => (
      <button
        key={type}
        type="button"
        role="switch"
        tabIndex={0}
        aria-checked={type === currentType}
        className={classNames(`header-feed-type-switch-${type}`, type === currentType && 'active')}
        onClick={() => onSwitch(type)}
      >
        {we.i18n.get(`feed.type.${type}`)}
      </button>
    ))}
  </div>
);
