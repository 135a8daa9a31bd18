/** The round picture of a person, and the disc with initials that replaces it. */
import type { HTMLAttributes, ImgHTMLAttributes } from 'react';
import { getInitialsStyle } from './avatarColors';
import './avatar.css';

interface UserPictureProps extends ImgHTMLAttributes<HTMLImageElement> {
  avatarURL?: string;
  userID?: string;
  avatarAlt?: string;
  size?: number;
}

export const UserPicture = ({ avatarURL, userID, avatarAlt = '', size = 24, ...rest }: UserPictureProps) => (
  <img
    {...rest}
    className="user-pic"
    src={avatarURL}
    alt={avatarAlt}
    data-user-id={userID}
    data-size={size}
    width={size}
    height={size}
  />
);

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
