/** Calculates a person's achievements from their comments and likes. */
import type { Achievements } from '../../src/foundation/server/records';
import type { DemoState, Person } from '../state';

/**
 * Turns counts of comments, answers and likes into graded goals, and the reached goals into points
 * and a level. Everything is recalculated from the state on each call, so deleting a comment can
 * lower the level.
 */
const POINTS_PER_LEVEL = 100;
/**
 * The index is the step of a goal, so no kind may have more than three goals.
 */
const POINTS = [20, 50, 150];

export function getAchievements(state: DemoState, me: Person): Achievements {
  const comments = [...state.comments.values()];
  const own = comments.filter(({ authorID }) => authorID === me.id);
  const ownIDs = new Set(own.map(({ id }) => id));
  // Answers that people write to their own comments count too.
  const answers = comments.filter(({ parentID }) => parentID && ownIDs.has(parentID));
  const liked = [...state.posts.values(), ...comments].filter(({ likes }) => likes.includes(me.id));
  const kinds: [type: string, icon: string, current: number, goals: number[]][] = [
    ['commented_comments', 'D', answers.length, [3, 20, 100]],
    ['comments_written', '3', own.length, [5, 25, 100]],
    ['liked_comments', '{', own.flatMap(({ likes }) => likes).length, [10, 50, 250]],
    ['number_of_likes_given', 'h', liked.length, [10, 100, 500]],
    ['user_avatar_set', 'p', me.avatar ? 1 : 0, [1]],
  ];
  const achievements = kinds.flatMap(([type, icon, current, goals]) =>
    goals.map((goal, step) => ({ id: `${type}_${step + 1}`, goal, current, points: POINTS[step], icon })),
  );
  const currentPoints = achievements.reduce(
    (sum, one) => sum + (one.current >= one.goal ? one.points : 0),
    0,
  );
  // With 30 comments written and nothing else, the goals 5 and 25 give 20 + 50 = 70 points: level
  // 1, with 30 to go. Exactly 100 points start level 2.
  const level = Math.floor(currentPoints / POINTS_PER_LEVEL) + 1;
  return {
    levelData: { level, currentPoints, pointsToNextLevel: level * POINTS_PER_LEVEL - currentPoints },
    achievements,
  };
}
