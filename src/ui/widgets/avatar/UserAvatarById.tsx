/** The avatar of a person, loaded by id. */
import type { Id } from '~/foundation/server/records';
import { IconChar } from '../../icons/IconChar';
import { _getUserImageCharacters, name } from '../../util/ui/people/names';
import { RoundIconAvatar } from './RoundIconAvatar';
import { UserPicture } from './UserPicture';
import { useUser } from './useUser';

interface UserAvatarByIdProps {
  userId?: Id | null;
  size?: number;
}

export function UserAvatarById({ userId, size = 36 }: UserAvatarByIdProps) {
  const { data: user } = useUser(userId);
  // There is no record without an id, during the first load, or if that load fails. The icon disc
  // then takes the same `size`, so the layout does not shift when the picture replaces it.
  if (!user) return <RoundIconAvatar char={IconChar.person} size={size} />;
  return (
    <UserPicture
      avatarURL={user.profile?.avatar?.thumb?.url}
      avatarAlt={name(user)}
      userInitials={_getUserImageCharacters(user)}
      userID={user.id}
      size={size}
      aria-hidden
    />
  );
}
