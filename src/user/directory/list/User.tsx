/** One person in a directory, linked to their profile. */
import { memo } from 'react';
import { App } from '~/foundation/app/App';
import type { User as UserRecord } from '~/foundation/server/records';
import { UserInfo, UserItem } from '~/search/parts/peopleParts';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { InternalLink } from '~/ui/widgets/inputs/InternalLink';
import { getListedName } from './people';

/**
 * Shows picture, name and an optional second line, wrapped in a profile link unless the
 * `disableProfile` option is set. PeopleList fixes the height of `.user-item` to `pictureSize`
 * plus 30px, so the content has to fit.
 */
interface UserProps {
  user: UserRecord;
  /** Returns the line below the name. */
  describe: (user: UserRecord) => string;
  pictureSize: number;
}

/**
 * `memo` compares properties by identity: an inline `describe` function would render each visible
 * row again whenever the list renders.
 */
export const User = memo(({ user, describe, pictureSize }: UserProps) => {
  const info = describe(user);
  const content = (
    <>
      <span aria-hidden>
        <UserAvatar user={user} size={pictureSize} />
      </span>
      <UserInfo withInfo={!!info}>
        <h3>{getListedName(user)}</h3>
        <p>{info}</p>
      </UserInfo>
    </>
  );
  return (
    <UserItem className="user-item" data-user-id={user.id}>
      {App.getWhitelabelOption('disableProfile') ? (
        <div>{content}</div>
      ) : (
        <InternalLink href={`/profile/${user.id}`}>{content}</InternalLink>
      )}
    </UserItem>
  );
});
