/** Content of the achievements page: the level card, and the list with its filter switch. */
import { useState } from 'react';
import type { Achievements } from '~/foundation/server/records';
import { Switch } from '~/ui/widgets/controls/Switch';
import { type Achievement, AchievementItem } from './AchievementItem';
import { AchievementProgressBar } from './AchievementProgressBar';
import { AchievementsUserInfo } from './AchievementsUserInfo';

/**
 * Reaching the goal exactly is enough: 10 of 10 is unlocked, 9 of 10 is not.
 */
const isUnlocked = ({ current, goal }: Achievement) => current >= goal;

/**
 * Each part appears only if the record contains it. An empty array still counts as present and
 * shows the switch above an empty list.
 */
export const AchievementsView = ({ levelData, achievements }: Partial<Achievements>) => (
  <>
    {levelData && <Level {...levelData} />}
    {achievements && <AchievementList achievements={achievements} />}
  </>
);

/**
 * The bar measures the current points against the points at which the next level starts. With 150
 * points and 50 still needed, max is 200 and the bar is 75% full.
 */
function Level({ level, currentPoints, pointsToNextLevel }: Achievements['levelData']) {
  const info = we.i18n.get('achievements.next-level-info', [
    pointsToNextLevel,
    we.i18n.get('achievements.points'),
  ]);
  return (
    <section className="level">
      <AchievementsUserInfo level={level} points={currentPoints} />
      <p className="info">{info}</p>
      <AchievementProgressBar
        label={info}
        max={currentPoints + pointsToNextLevel}
        value={currentPoints}
        height={20}
      />
    </section>
  );
}

function AchievementList({ achievements }: { achievements: Achievement[] }) {
  const [showsUnlocked, setShowsUnlocked] = useState(false);
  // Sorts a copy, because sort works in place and the array belongs to the props. An id can occur
  // with several goals, which then follow each other in ascending order; for the same reason the
  // item keys below combine id and goal.
  const sorted = [...achievements].sort(
    (one, other) => one.id.localeCompare(other.id) || one.goal - other.goal,
  );
  // Locked achievements are shown in either state of the switch. Turning it on puts the unlocked
  // ones in front, and both groups keep the order by id and goal.
  const shown = [
    ...(showsUnlocked ? sorted.filter(isUnlocked) : []),
    ...sorted.filter(entry => !isUnlocked(entry)),
  ];
  const label = we.i18n.get('achievements.show-unlocked');
  return (
    <>
      <div className="switchContainer">
        <span>{label}</span>
        <Switch label={label} touchActiveState onToggle={setShowsUnlocked} />
      </div>
      <ul className="achievements">
        {shown.map(achievement => (
          <AchievementItem
            key={`${achievement.id} ${achievement.goal}`}
            {...achievement}
            title={we.i18n.get(`achievements.type.${achievement.id}.title`)}
            description={we.i18n.get(`achievements.type.${achievement.id}.description`, achievement.goal)}
            unlocked={isUnlocked(achievement)}
          />
        ))}
      </ul>
    </>
  );
}
