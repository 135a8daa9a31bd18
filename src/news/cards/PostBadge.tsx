/** Badges of a post: "important" and "please acknowledge". */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import type { PostModel } from '../models/PostModel';

/**
 * Draws small labels with an optional icon, and the row of them that a card shows for its post.
 * PostBadge is the general part, coloured by type or by an explicit colour; PostBadges chooses
 * from the post's flags which ones appear and how they are worded.
 */
interface PostBadgeProps {
  type?: string;
  /** Background colour for light text. Replaces the badge type's colours. */
  color?: string;
  icon?: string;
  children?: ReactNode;
}

export const PostBadge = ({ type, color, icon, children }: PostBadgeProps) => (
  <StyledBadge
    className={classNames('news-feed-post-badge', type && `type-${type}`)}
    style={color ? { background: color, color: 'var(--card)' } : undefined}
  >
    {icon && <Icon char={icon} />}
    {children}
  </StyledBadge>
);

export function PostBadges({ post: { isHighlighted, canAcknowledge, isAcknowledged } }: { post: PostModel }) {
  // In a public app the reader is not asked, even if the post can be acknowledged.
  const asksReader = canAcknowledge && !App.isPublic;
  // Leaves out the row itself, whose margin would otherwise remain as a gap.
  if (!isHighlighted && !asksReader) return null;
  return (
    <Row className="news-feed-post-badges">
      {isHighlighted && (
        <PostBadge type="highlighted" icon={IconChar.star}>
          {we.i18n.get('post.highlighted.badge')}
        </PostBadge>
      )}
      {asksReader && (
        <PostBadge type={isAcknowledged ? 'acknowledged' : 'acknowledge'} icon={IconChar.checkmark}>
          {we.i18n.get(isAcknowledged ? 'post.acknowledge.badge.done' : 'post.acknowledge.badge')}
        </PostBadge>
      )}
    </Row>
  );
}

const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;
  margin-bottom: 8px;
`;

/**
 * An open request, type acknowledge, has no rule of its own and keeps these base colours; once
 * done it turns muted.
 */
export const StyledBadge = styled.span`
  display: inline-flex;
  gap: 4px;
  align-items: center;
  padding: 3px 10px;
  border-radius: 12px;
  background: var(--branch-tint);
  color: var(--branch-dark);
  font: 650 12px / 16px var(--font);

  &.type-highlighted {
    background: var(--highlight-ground);
    color: var(--highlight);
  }

  &.type-acknowledged {
    background: var(--hover);
    color: var(--text-secondary);
  }
`;
