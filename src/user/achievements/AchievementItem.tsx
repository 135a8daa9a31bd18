/** One achievement: icon, description, progress and points. */
import type { Achievements } from '~/foundation/server/records';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { AchievementProgressBar } from './AchievementProgressBar';

/**
 * Turns one achievement record and its display texts into a list item without keeping any state.
 * The element type is taken from the server's list, so a changed record reaches the props by
 * itself.
 */
export type Achievement = Achievements['achievements'][number];

interface Props extends Omit<Achievement, 'id'> {
  title: string;
  description: string;
  /**
   * Decides alone between the unlocked text with its badge and the progress bar; `current` and
   * `goal` are not compared here.
   */
  unlocked: boolean;
}

/**
 * With `current` 3 and `goal` 10, a locked item shows a bar and "3 / 10".
 */
export function AchievementItem({ title, description, goal, current, points, icon, unlocked }: Props) {
  return (
    <li className={classNames('achievement', unlocked && 'unlocked')}>
      <div className="achievement-image">
        <Icon char={icon} />
        {unlocked && <Icon className="achievement-badge" char={IconChar.checkmark} />}
      </div>
      <div>
        <h3>{title}</h3>
        <p>{description}</p>
        <div className="achievement-state">
          {unlocked ? (
            we.i18n.get('achievements.unlocked')
          ) : (
            <>
              <AchievementProgressBar label={title} max={goal} value={current} height={6} />
              {current} / {goal}
            </>
          )}
        </div>
      </div>
      <p className="achievement-points">
        {points} {we.i18n.get('achievements.points.abbrevation')}
      </p>
    </li>
  );
}
