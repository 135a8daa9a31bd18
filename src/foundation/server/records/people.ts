/** The people directory's filter values, and a user's achievements. */
export interface ProfileFieldValues {
  results: string[];
  after_key?: string; // missing on the last page
}
export interface Achievements {
  levelData: { level: number; currentPoints: number; pointsToNextLevel: number };
  achievements: { id: string; goal: number; current: number; points: number; icon: string }[];
}
