/** The avatar for a user record, with the user's status. */
import type { ImageVariants } from '~/foundation/server/records';
import { MediaServerImage } from '../../media/MediaServerImage';
import { toPlainText } from '../../util/text/plainText';
import type { PersonLike } from '../../util/ui/people/names';
import { type AvatarStatus, AvatarView } from './AvatarView';

interface UserAvatarProps {
  user: PersonLike;
  size?: number;
  /** If false, uses the stored variant unchanged. */
  resizeImage?: boolean;
}

/**
 * The order of the checks matters: `enabled` wins over `pending`, and a person with `enabled:
 * false` and `pending: true` counts as pending, not as deactivated.
 */
function getStatus({ enabled, pending }: PersonLike): AvatarStatus {
  if (enabled) return 'active';
  if (pending) return 'pending';
  // Authors that are not people have no `enabled`.
  return enabled === false ? 'deactivated' : 'active';
}

function getAvatarURL(avatar: ImageVariants | undefined, size: number, resizeImage: boolean) {
  // At 24 pixels this still takes the icon, from 25 on the thumb. Neither replaces the other: if
  // the chosen variant is missing, the result is undefined and the initials appear.
  if (!resizeImage) return (size > 24 ? avatar?.thumb : avatar?.icon)?.url;
  const address = avatar?.thumb?.url;
  return (
    address &&
    MediaServerImage.resizeImage(address, { cMode: 'limit', width: size, height: size, adjustToRetina: true })
  );
}

export function UserAvatar({ user, size = 24, resizeImage = true }: UserAvatarProps) {
  // The record's own field comes before the profile's. Only null or undefined falls through, so an
  // empty string on the record hides the profile's value.
  const read = (field: 'firstName' | 'lastName' | 'publicEmailAddress') =>
    toPlainText(user[field] ?? user.profile?.[field]);
  return (
    <AvatarView
      id={user.id}
      firstName={read('firstName')}
      lastName={read('lastName')}
      email={read('publicEmailAddress')}
      avatarURL={getAvatarURL(user.avatar ?? user.profile?.avatar, size, resizeImage)}
      sourceName={toPlainText(user.source?.name)}
      status={getStatus(user)}
      size={size}
    />
  );
}
