/** The user's picture and name with their level and points. */
import { App } from '~/foundation/app/App';
import { name } from '~/ui/util/ui/people';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { InternalLink } from '~/ui/widgets/inputs/InternalLink';

export function AchievementsUserInfo({ level, points }: { level: number; points: number }) {
  // Picture and name come from the session, whereas level and points are handed in from the loaded
  // record. Without a user the whole block is left out, figures included.
  const user = we.authMgr.getUser();
  if (!user) return null;
  const pointsCaption = `${we.i18n.get('achievements.points')} (${we.i18n.get('achievements.points.abbrevation')})`;
  // Built once and used either bare or inside the profile link, depending on whether profiles are
  // disabled.
  const avatar = <UserAvatar user={user} size={80} />;
  return (
    <div className="achievements-user">
      {App.getWhitelabelOption('disableProfile') ? (
        avatar
      ) : (
        <InternalLink href={`/profile/${user.id}`} aria-label={we.i18n.get('profile.title')}>
          {avatar}
        </InternalLink>
      )}
      <h2>{name(user)}</h2>
      <Figure symbol="🏆" value={level} caption={we.i18n.get('achievements.current-level')} />
      <Figure symbol="🏅" value={points} caption={pointsCaption} />
    </div>
  );
}

/**
 * Defined after its use, which works because it is read during rendering, when the module has been
 * evaluated. The symbol is hidden from screen readers; the caption carries the meaning.
 */
const Figure = ({ symbol, value, caption }: { symbol: string; value: number; caption: string }) => (
  <p>
    <strong>
      <span aria-hidden>{symbol}</span> {value}
    </strong>
    <small>{caption}</small>
  </p>
);
