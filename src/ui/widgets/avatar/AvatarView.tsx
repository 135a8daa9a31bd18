/** A person's avatar, rendered from plain values; `UserAvatar` reads them from a user record. */
import type { CSSProperties, ReactNode } from 'react';
import { styled } from 'styled-components';
import { ThemeColors } from '../../theme/palette';
import { getAvatarColor, getInitialsColor } from './avatarColors';
import { UserPicture } from './UserPicture';

export type AvatarStatus = 'active' | 'pending' | 'deactivated';

interface AvatarViewProps {
  firstName?: string;
  lastName?: string;
  email?: string;
  id?: string;
  avatarURL?: string;
  sourceName?: string;
  status?: AvatarStatus;
  size?: number;
  /** Used for the initials if the person is unknown. */
  fallbackName?: string;
}

const first = (text?: string) => [...(text?.trim() ?? '')][0] ?? '';

export function AvatarView({ id, avatarURL, status = 'active', size = 24, ...person }: AvatarViewProps) {
  const { firstName, lastName, email, sourceName, fallbackName } = person;
  const initials =
    first(firstName) + first(lastName) || first(email) || first(sourceName) || fallbackName || '?';
  return (
    <AvatarStyled className={`avatar avatar-${status}`} aria-hidden>
      <UserPicture avatarURL={avatarURL} userInitials={initials} userID={id} size={size} />
    </AvatarStyled>
  );
}

interface AvatarBadgeProps {
  /** Determines the colour: the same text always has the same one. */
  bgSeed: string;
  size?: number;
  className?: string;
  style?: CSSProperties;
  children?: ReactNode;
}

/** A round badge with a short text, such as the number of people who are not shown. */
export function AvatarBadge({ bgSeed, size = 24, className, style, children }: AvatarBadgeProps) {
  const background = getAvatarColor(bgSeed);
  return (
    <BadgeStyled
      className={className}
      style={{
        width: size,
        height: size,
        fontSize: Math.floor(0.4 * size),
        lineHeight: `${size}px`,
        background,
        color: getInitialsColor(background),
        ...style,
      }}
    >
      {children}
    </BadgeStyled>
  );
}

const AvatarStyled = styled.span`
  display: inline-flex;
  flex: none;
  border-radius: 50%;
  vertical-align: middle;

  &.avatar-pending {
    outline: 2px dashed ${ThemeColors.backgroundLevel4};
    outline-offset: 1px;
  }

  &.avatar-deactivated {
    filter: grayscale(1);
  }
`;

const BadgeStyled = styled.span`
  display: inline-block;
  flex: none;
  overflow: hidden;
  border-radius: 50%;
  text-align: center;
  white-space: nowrap;
`;
