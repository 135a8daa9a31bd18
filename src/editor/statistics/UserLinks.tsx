/** The pictures of the first users who liked or acknowledged a post, as one button that opens the whole list. */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import type { User } from '~/foundation/server/records';
import { AvatarBadge } from '~/ui/widgets/avatar/AvatarView';
import { getInitialsColor } from '~/ui/widgets/avatar/avatarColors';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';

/**
 * Serves as the limit of the list requests and as the number subtracted from the total for the
 * badge. Both must use the same value, or the badge would count wrongly.
 */
export const MAX_USER_LINKS = 3;
/**
 * Two pictures and the 12px gap take 92px, which with 6px of padding on both sides makes the
 * button's 104px. A third picture and the badge wrap into a second row.
 */
const PICTURE_SIZE = 40;

interface UserLinksProps {
  title: string;
  users: User[];
  color: string;
  total: number;
  onClick: () => void;
}

export function UserLinks({ title, users, color, total, onClick }: UserLinksProps) {
  if (!total) return null;
  // A total of 5 gives "+2", and 3 or fewer give no badge. 102 still gives "+99", while 103 gives
  // "...", so the text stays short enough for the circle.
  const rest = total - MAX_USER_LINKS;
  return (
    <Button type="button" title={App.isTouchDevice ? undefined : title} onClick={onClick}>
      <Pictures role="img" aria-label={title}>
        {users.map(user => (
          <UserAvatar key={user.id} user={user} size={PICTURE_SIZE} />
        ))}
        {rest > 0 && (
          <AvatarBadge
            bgSeed={title}
            size={PICTURE_SIZE}
            style={{ background: color, color: getInitialsColor(color), fontSize: 14 }}
          >
            {rest > 99 ? '...' : `+${rest}`}
          </AvatarBadge>
        )}
      </Pictures>
    </Button>
  );
}

const Button = styled.button`
  width: 104px;
  padding: 6px;
  border-radius: var(--radius-card);
  font-weight: 600;

  .mouse &:hover {
    background: var(--hover);
  }
`;

const Pictures = styled.span`
  display: flex;
  flex-wrap: wrap;
  gap: 12px;
`;
