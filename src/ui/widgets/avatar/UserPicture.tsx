/** The round picture of a person, and the disc with initials that replaces it. */
import { type HTMLAttributes, type ImgHTMLAttributes, useState } from 'react';
import { isSafePicture } from '../../written/pictures';
import { getInitialsStyle } from './avatarColors';
import './avatar.css';

interface UserPictureProps extends ImgHTMLAttributes<HTMLImageElement> {
  avatarURL?: string;
  /** Shown if there is no picture, or as long as it cannot be loaded. */
  userInitials: string;
  userID?: string;
  avatarAlt?: string;
  size?: number;
}

export function UserPicture({
  avatarURL,
  userID,
  userInitials,
  avatarAlt = '',
  size = 24,
  ...rest
}: UserPictureProps) {
  const [lostURL, setLostURL] = useState<string>();
  const isLost = !!avatarURL && lostURL === avatarURL;
  const initials = (
    <UserInitialsPicture
      userInitials={userInitials}
      userID={userID}
      size={size}
      aria-hidden={rest['aria-hidden']}
    />
  );
  if (!avatarURL || !isSafePicture(avatarURL)) return initials;
  return (
    <>
      {isLost && initials}
      <img
        {...rest}
        className="user-pic"
        // It stays in the page, because it is loaded again when the connection is back.
        style={isLost ? { display: 'none' } : undefined}
        src={avatarURL}
        alt={avatarAlt}
        data-user-id={userID}
        data-size={size}
        width={size}
        height={size}
        onLoad={() => setLostURL(undefined)}
        onError={() => setLostURL(avatarURL)}
      />
    </>
  );
}

interface UserInitialsPictureProps extends HTMLAttributes<HTMLSpanElement> {
  userID?: string;
  userInitials: string;
  type?: string;
  size?: number;
}

export const UserInitialsPicture = ({
  userID,
  userInitials,
  type = 'icon',
  size = 24,
  ...rest
}: UserInitialsPictureProps) => (
  <span
    {...rest}
    className="user-pic"
    data-user-id={userID}
    data-type={type}
    data-size={size}
    style={{ width: size, height: size, ...getInitialsStyle(userID || userInitials, size) }}
  >
    {userInitials}
  </span>
);
